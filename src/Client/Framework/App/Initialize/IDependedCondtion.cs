namespace Systems.Initialize;

/// <summary>A task declares with it that it waits for another one.</summary>
public interface IDependedCondtion<in T>
    where T : IInitTask;

/// <summary>The task also takes what the other one has made.</summary>
public interface IDependedCondtionContext<in T> : IDependedCondtion<T>
    where T : IInitTask
{
    void SetContext(T task);
}
