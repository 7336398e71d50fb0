using Systems.Initialize;

namespace InitializeTask;

/// <summary>Views are built when they are first shown.</summary>
public sealed class PreloadViewsTask : InitAsyncTaskBase, IDependedCondtion<InitGuiServiceTask>
{
    protected override void Handle(TaskYieldData data) => data.Success();
}
