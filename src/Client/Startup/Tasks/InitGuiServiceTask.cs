using Client.Startup;
using Engine.Loop;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Shows how far the start-up is.</summary>
public sealed class InitGuiServiceTask : InitSyncTaskBase, IInitTaskProgress,
    IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtion<InitTransactionServiceTask>
{
    private ErrorController _error = null!;
    private ITaskProgressProvider _progressProvider = null!;

    public ILoadingModel Loading { get; private set; } = null!;

    public void SetProgressProvider(ITaskProgressProvider provider) => _progressProvider = provider;

    public void SetContext(InitCommonComponentsTask task) => _error = task.Controller;

    protected override void Handle()
    {
        var picture = new OpeningPicture(GameLoop.Current.Scenes.Active.Get<LoadingScreen>());
        Loading = picture;
        Loading.Init(_progressProvider);
        _error.SetGui(picture);
    }
}
