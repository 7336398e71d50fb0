using Engine.Loop;
using Systems.Common;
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

public abstract class InitTaskBase : IInitTask
{
    private ITaskChangeProgress? _progress;
    private bool _isDispose;

    public virtual float Weight => 1;

    public string Id => GetType().Name;

    /// <summary>What the task has reported last, from 0 to 1.</summary>
    protected float Progress { get; private set; }

    protected IElementsManager ElementsManager { get; private set; } = null!;

    public void Init(IElementsManager manager, ITaskChangeProgress progress) =>
        (_isDispose, ElementsManager, _progress) = (false, manager, progress);

    public abstract TaskYieldData Run();

    public virtual void Dispose()
    {
        if (_isDispose)
        {
            throw new InvalidOperationException("call Dispose for allready disposed task id = " + Id);
        }

        _isDispose = true;
    }

    /// <summary>Reporting the same value again tells the watchdog that a longer wait is in order.</summary>
    protected void SetProgress(float progress)
    {
        if (progress > 1)
        {
            LogUtility.Warning(Id + " progress > 1", LogSystemType.Default);
        }

        Progress = Math.Clamp(progress, 0, 1);
        _progress?.SetProgress(this, Progress);
    }

    /// <summary>The others go on without a failed task.</summary>
    protected void Fail(TaskYieldData data, Exception exception)
    {
        var error = ErrorCreator.CreateExeptionTask(GetType(), exception);
        data.Fail(error);
        ErrorHandler.HandleError(error);
    }
}

/// <summary>A task that is done when <see cref="Handle"/> returns. If it fails, its share of the progress stays empty.</summary>
public abstract class InitSyncTaskBase : InitTaskBase
{
    public override TaskYieldData Run()
    {
        var data = new TaskYieldData(isSuccess =>
        {
            if (isSuccess)
            {
                SetProgress(1);
            }
        });
        try
        {
            Handle();
        }
        catch (Exception exception)
        {
            Fail(data, exception);
            return data;
        }

        data.Success();
        return data;
    }

    protected abstract void Handle();
}

/// <summary>A task that says itself when it is done.</summary>
public abstract class InitAsyncTaskBase : InitTaskBase
{
    public sealed override TaskYieldData Run()
    {
        var data = new TaskYieldData(_ => SetProgress(1));
        try
        {
            Handle(data);
        }
        catch (Exception exception)
        {
            Fail(data, exception);
        }

        return data;
    }

    protected abstract void Handle(TaskYieldData data);
}

public static class ErrorCreator
{
    public const long RunErrorType = 110200;

    public static IError CreateExeptionTask(Type task, Exception exception) =>
        new InitError($"Exeption in task = {task}, message = {exception.Message}", exception.StackTrace ?? "");

    public static IError CreateCoreTask(string error, string stackTrace) => new InitError("error = " + error, stackTrace);
}

public sealed record InitError(string Message, string StackTrace) : IError
{
    public long Code => ErrorCreator.RunErrorType;

    public string Name => "Init Error";

    public object? Data => null;
}

/// <summary>Adds up the progress of all tasks, each by its weight.</summary>
public sealed class TaskProgressController : ITaskProgressProvider, ITaskChangeProgress
{
    private readonly Dictionary<IInitTask, float> _progresses;
    private readonly float _commonWeight;

    // Many small steps must add up to a whole.
    private double _commonProgress;
    private bool _stop;

    public TaskProgressController(IEnumerable<IInitTask> tasks)
    {
        _progresses = tasks.ToDictionary(task => task, _ => 0f);
        _commonWeight = _progresses.Keys.Sum(task => task.Weight);
    }

    public event Action<float>? ProgressChanged;

    /// <summary>From now on nothing changes any more.</summary>
    public void Stop() => _stop = true;

    public void SetProgress(IInitTask task, float progress)
    {
        if (_stop)
        {
            return;
        }

        if (!_progresses.TryGetValue(task, out var old) && MustStop($"Missing Task {task.GetType()} in progress Controller"))
        {
            return;
        }

        if (progress <= 1 && old <= progress)
        {
            _progresses[task] = progress;
            _commonProgress += ((double)progress - old) * task.Weight / _commonWeight;
        }
        else if (MustStop($"Wrong progress task = {task.GetType()} value {progress} old {old}"))
        {
            return;
        }

        ProgressChanged?.Invoke((float)_commonProgress);
    }

    private static bool MustStop(string error) =>
        ErrorHandler.HandleErrorResult(ErrorCreator.CreateCoreTask(error, Environment.StackTrace)) == ErrorHandleResult.Stop;
}
