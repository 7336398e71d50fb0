using Systems.Common;
using Systems.Contracts;

namespace Systems.Initialize;

public abstract class InitTaskBase : IInitTask
{
    private ITaskChangeProgress? _progress;
    private bool _isDispose;

    public virtual float Weight => 1;

    public string Id => GetType().Name;

    /// <summary>The last reported progress, from 0 to 1.</summary>
    protected float Progress { get; private set; }

    protected IElementsManager ElementsManager { get; private set; } = null!;

    public void Init(IElementsManager manager, ITaskChangeProgress progress)
    {
        _isDispose = false;
        ElementsManager = manager;
        _progress = progress;
    }

    public abstract TaskYieldData Run();

    public virtual void Dispose()
    {
        if (_isDispose)
        {
            throw new InvalidOperationException("call Dispose for allready disposed task id = " + Id);
        }

        _isDispose = true;
    }

    /// <summary>Reporting the same value again resets the watchdog.</summary>
    protected void SetProgress(float progress)
    {
        if (progress > 1)
        {
            LogUtility.Warning(Id + " progress > 1", LogSystemType.Default);
        }

        Progress = Math.Clamp(progress, 0, 1);
        _progress?.SetProgress(this, Progress);
    }

    /// <summary>The other tasks continue after a task fails.</summary>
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

/// <summary>A task that reports its own completion.</summary>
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
