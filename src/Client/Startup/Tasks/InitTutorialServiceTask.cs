using Client.Story;
using Engine.Loop;
using Systems.Contracts;
using Systems.Initialize;
using Systems.Transitions;

namespace InitializeTask;

/// <summary>
/// Creates what a guided-tutorial service would need. The service itself is not started, because the game's lessons are frames of
/// cut-scenes; nothing is bound or registered.
/// </summary>
public sealed class InitTutorialServiceTask : InitSyncTaskBase,
    IDependedCondtionContext<InitTransactionServiceTask>, IDependedCondtionContext<InitCommonComponentsTask>
{
    private IScenarioExecutor _scenarios = null!;

    public IUpdateProvider UpdateProvider { get; private set; } = null!;

    public TutorialExecutor Executor { get; private set; } = null!;

    public TutorialLogicHelper Helper { get; private set; } = null!;

    public void SetContext(InitTransactionServiceTask task) => _scenarios = task.Facade.Scenaries;

    public void SetContext(InitCommonComponentsTask task) => UpdateProvider = task.UpdateProvider;

    protected override void Handle()
    {
        Executor = new TutorialExecutor(_scenarios, ElementsManager.Resolve<GameLoop>());
        Helper = new TutorialLogicHelper();
    }
}
