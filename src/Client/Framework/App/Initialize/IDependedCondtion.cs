namespace Systems.Initialize;

/// <summary>A task implements this to declare a dependency on another task.</summary>
public interface IDependedCondtion<in T>
    where T : IInitTask;

/// <summary>A dependency whose results are also passed to the task.</summary>
public interface IDependedCondtionContext<in T> : IDependedCondtion<T>
    where T : IInitTask
{
    void SetContext(T task);
}
