using Client.Framework.Windows;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>The place to build views ahead of time. None needs it now: views are built when they are first shown.</summary>
public sealed class PreloadViewsTask : InitAsyncTaskBase, IDependedCondtionContext<InitGuiServiceTask>
{
    public IGuiService Gui { get; private set; } = null!;

    public void SetContext(InitGuiServiceTask task) => Gui = task.GuiService;

    protected override void Handle(TaskYieldData data) => data.Success();
}
