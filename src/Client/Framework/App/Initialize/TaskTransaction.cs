/*
 * Lets TaskManager, which knows tasks only as IInitTask, call the typed SetContext:
 * TaskTransaction fixes the type of the finished task, and the base class does the casts.
 */
namespace Systems.Initialize;

/// <summary>Hands the results of a finished task to one that waited for it.</summary>
public interface ITaskTransaction
{
    void SetDependeses(IInitTask waiting, IInitTask finished);
}

public abstract class BaseTaskTransaction : ITaskTransaction
{
    public abstract void SetDependeses(IInitTask waiting, IInitTask finished);

    /// <summary>
    /// A waiting task that does not take a context of type T is passed over without an error.
    /// </summary>
    protected static void SetContext<T>(IInitTask waiting, IInitTask finished)
        where T : class, IInitTask => (waiting as IDependedCondtionContext<T>)?.SetContext((finished as T)!);
}

public sealed class TaskTransaction<T> : BaseTaskTransaction
    where T : class, IInitTask
{
    public override void SetDependeses(IInitTask waiting, IInitTask finished) => SetContext<T>(waiting, finished);
}
