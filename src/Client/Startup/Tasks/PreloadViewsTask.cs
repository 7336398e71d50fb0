using Client.Framework.Windows;
using Client.Startup;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Starts decoding the hall's pictures. Views are built when they are first shown, because their texts are not loaded yet.</summary>
public sealed class PreloadViewsTask : InitAsyncTaskBase, IDependedCondtionContext<InitGuiServiceTask>
{
    public IGuiService Gui { get; private set; } = null!;

    public void SetContext(InitGuiServiceTask task) => Gui = task.GuiService;

    protected override void Handle(TaskYieldData data)
    {
        ElementsManager.Resolve<GameContent>().PreparePictures("hall_", "ui_icons_", "ui_signs_");
        data.Success();
    }
}
