using Systems.Contracts;

namespace Systems.Initialize;

/// <summary>One step of the start-up.</summary>
public interface IInitTask : IDisposable
{
    /// <summary>Starts the work and returns a token that completes when it is done.</summary>
    TaskYieldData Run();

    /// <summary>The task's share of the progress.</summary>
    float Weight { get; }

    string Id { get; }

    void Init(IElementsManager manager, ITaskChangeProgress progress);
}

/// <summary>A task that shows the progress of all.</summary>
public interface IInitTaskProgress : IInitTask
{
    void SetProgressProvider(ITaskProgressProvider provider);
}
