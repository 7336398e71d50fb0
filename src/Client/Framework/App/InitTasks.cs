using Engine.Loop;
using Systems.Contracts;

namespace Systems.Initialize;

/// <summary>One step of the start-up.</summary>
public interface IInitTask : IDisposable
{
    /// <summary>Starts the work; the answer tells when it is done.</summary>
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

public interface ITaskChangeProgress
{
    void SetProgress(IInitTask task, float progress);
}

public interface ITaskProgressProvider
{
    event Action<float>? ProgressChanged;
}

/// <summary>Waits until a task reports success or failure.</summary>
public sealed class TaskYieldData(Action<bool> onCompleted) : IWaitToken
{
    public bool KeepWaiting { get; private set; } = true;

    public IError? Error { get; private set; }

    public void Success()
    {
        onCompleted(true);
        KeepWaiting = false;
    }

    public void Fail(IError error)
    {
        Error = error;
        onCompleted(false);
        KeepWaiting = false;
    }
}
