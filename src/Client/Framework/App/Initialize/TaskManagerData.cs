/*
 * Keeps the changing state of one start-up apart from its table: TaskManager removes finished
 * tasks here and looks up who waited for them.
 */
namespace Systems.Initialize;

public interface ITaskDataCreator
{
    /// <summary>A new table for each start-up.</summary>
    IConditionData GetData();
}

/// <summary>The state of a running start-up: the unfinished tasks and their dependencies.</summary>
public sealed class TaskManagerData(IConditionData table)
{
    /// <summary>
    /// Turns the dependencies round: if B and C wait for A, key A yields both conditions. It is
    /// built once, so later removals from DependedTasks do not alter it.
    /// </summary>
    private readonly ILookup<Type, ICondition> _listConditions = table.Conditions
        .SelectMany(condition => condition.DependedTasks.Select(type => (Type: type, Condition: condition)))
        .ToLookup(pair => pair.Type, pair => pair.Condition);

    /// <summary>
    /// A copy from a single reading, as each reading of AllTasks creates new tasks.
    /// </summary>
    public Dictionary<Type, IInitTask> Tasks { get; } = new(table.AllTasks);

    public IReadOnlyList<Type> StartTask { get; } = table.StartTask;

    public Type FinishTask { get; } = table.FinishTask;

    public int CountTask => Tasks.Count;

    public IInitTask? GetTask(Type type) => Tasks.GetValueOrDefault(type);

    /// <summary>
    /// A type that nobody waits for yields an empty sequence.
    /// </summary>
    public IEnumerable<ICondition> GetCondition(Type type) => _listConditions[type];

    public void RemoveTask(Type type) => Tasks.Remove(type);
}
