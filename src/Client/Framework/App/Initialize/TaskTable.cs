namespace Systems.Initialize;

/// <summary>The watchdog lets tasks of this class take their time.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DisableTaskTimeoutAttribute : Attribute;

/// <summary>Marks the task that closes the start-up.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FinishTaskAttribute : Attribute;

/// <summary>Notes the systems for which a task is meant, where it is not meant for all.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PlatformTaskAttribute(params string[] platform) : Attribute
{
    public IReadOnlyList<string> Platform => platform;
}

/// <summary>A task declares with it that it waits for another one.</summary>
public interface IDependedCondtion<in T>
    where T : IInitTask;

/// <summary>The task also takes what the other one has made.</summary>
public interface IDependedCondtionContext<in T> : IDependedCondtion<T>
    where T : IInitTask
{
    void SetContext(T task);
}

public interface ITaskDataCreator
{
    /// <summary>A new table for each start-up.</summary>
    IConditionData GetData();
}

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

/// <summary>Hands the results of a finished task to one that waited for it.</summary>
public interface ITaskTransaction
{
    void SetDependeses(IInitTask waiting, IInitTask finished);
}

public abstract class BaseTaskTransaction : ITaskTransaction
{
    public abstract void SetDependeses(IInitTask waiting, IInitTask finished);

    protected static void SetContext<T>(IInitTask waiting, IInitTask finished)
        where T : class, IInitTask => (waiting as IDependedCondtionContext<T>)?.SetContext((finished as T)!);
}

public sealed class TaskTransaction<T> : BaseTaskTransaction
    where T : class, IInitTask
{
    public override void SetDependeses(IInitTask waiting, IInitTask finished) => SetContext<T>(waiting, finished);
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

/// <summary>The table of a running start-up: who is still to finish, and who waits for whom.</summary>
public sealed class TaskManagerData(IConditionData table)
{
    private readonly ILookup<Type, ICondition> _listConditions = table.Conditions
        .SelectMany(condition => condition.DependedTasks.Select(type => (Type: type, Condition: condition)))
        .ToLookup(pair => pair.Type, pair => pair.Condition);

    public Dictionary<Type, IInitTask> Tasks { get; } = new(table.AllTasks);

    public IReadOnlyList<Type> StartTask { get; } = table.StartTask;

    public Type FinishTask { get; } = table.FinishTask;

    public int CountTask => Tasks.Count;

    public IInitTask? GetTask(Type type) => Tasks.GetValueOrDefault(type);

    public IEnumerable<ICondition> GetCondition(Type type) => _listConditions[type];

    public void RemoveTask(Type type) => Tasks.Remove(type);
}
