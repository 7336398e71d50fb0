using Systems.Contracts;
using Systems.Initialize;
using Systems.Transitions;

namespace InitializeTask;

/// <summary>
/// Holds what a guided-tutorial service would need. No service is created, because the game's lessons are frames of cut-scenes.
/// </summary>
public sealed class InitTutorialServiceTask : InitSyncTaskBase,
    IDependedCondtionContext<InitTransactionServiceTask>, IDependedCondtionContext<InitCommonComponentsTask>
{
    public IScenarioExecutor Scenarios { get; private set; } = null!;

    public IUpdateProvider UpdateProvider { get; private set; } = null!;

    public void SetContext(InitTransactionServiceTask task) => Scenarios = task.Facade.Scenaries;

    public void SetContext(InitCommonComponentsTask task) => UpdateProvider = task.UpdateProvider;

    protected override void Handle()
    {
    }
}
