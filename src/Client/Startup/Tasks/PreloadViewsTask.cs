using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Startup;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Prepares the hall while the other tasks wait for the server.</summary>
public sealed class PreloadViewsTask : InitAsyncTaskBase, IDependedCondtionContext<InitGuiServiceTask>
{
    public IGuiService Gui { get; private set; } = null!;

    public void SetContext(InitGuiServiceTask task) => Gui = task.GuiService;

    protected override void Handle(TaskYieldData data)
    {
        ElementsManager.Resolve<GameContent>().PrepareWindow<LobbyModel>();
        data.Success();
    }
}
