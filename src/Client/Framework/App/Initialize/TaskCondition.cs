namespace Systems.Initialize;

/// <summary>Which tasks a start-up has, and in which order they may run.</summary>
public interface IConditionData
{
    IReadOnlyList<ICondition> Conditions { get; }

    IReadOnlyList<Type> StartTask { get; }

    /// <summary>New tasks at each reading.</summary>
    IReadOnlyDictionary<Type, IInitTask> AllTasks { get; }

    /// <summary>Runs when all others are done, whatever it waits for itself.</summary>
    Type FinishTask { get; }

    bool IsVerify { get; }
}

/// <summary>What a task waits for. One start-up uses it up.</summary>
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
