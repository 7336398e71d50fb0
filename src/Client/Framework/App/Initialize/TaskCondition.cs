namespace Systems.Initialize;

/// <summary>Which tasks a start-up has, and in which order they may run.</summary>
public interface IConditionData
{
    IReadOnlyList<ICondition> Conditions { get; }

    IReadOnlyList<Type> StartTask { get; }

    /// <summary>Creates new tasks each time it is read.</summary>
    IReadOnlyDictionary<Type, IInitTask> AllTasks { get; }

    /// <summary>Runs when all other tasks are done, regardless of its own dependencies.</summary>
    Type FinishTask { get; }

    bool IsVerify { get; }
}

/// <summary>A task's dependencies. An instance is consumed by one start-up.</summary>
public interface ICondition
{
    /// <summary>The tasks that are still to finish.</summary>
    List<Type> DependedTasks { get; }

    Type RunTask { get; }

    IReadOnlyDictionary<Type, ITaskTransaction> Transactions { get; }
}

/// <summary>A condition as the task's class declares it.</summary>
public sealed class TaskCondition : ICondition
{
    public TaskCondition(Type task)
    {
        RunTask = task;
        DependedTasks = [.. ArgumentsOf(task, typeof(IDependedCondtion<>))];
        Transactions = ArgumentsOf(task, typeof(IDependedCondtionContext<>))
            .ToDictionary(other => other, other => (ITaskTransaction)Activator.CreateInstance(typeof(TaskTransaction<>).MakeGenericType(other))!);
    }

    public List<Type> DependedTasks { get; }

    public Type RunTask { get; }

    public IReadOnlyDictionary<Type, ITaskTransaction> Transactions { get; }

    private static IEnumerable<Type> ArgumentsOf(Type task, Type declaration) =>
        task.GetInterfaces()
            .Where(one => one.IsGenericType && one.GetGenericTypeDefinition() == declaration)
            .Select(one => one.GetGenericArguments()[0]);
}
