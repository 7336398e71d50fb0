using Systems.Contracts;
using Systems.Initialize;
using Systems.Transitions;

namespace InitializeTask;

/// <summary>What runs scenarios and levels.</summary>
public sealed class InitTransactionServiceTask : InitSyncTaskBase, IDependedCondtionContext<InitCommonComponentsTask>
{
    private IUpdateProvider _update = null!;

    public TransactionFacade Facade { get; private set; } = null!;

    public void SetContext(InitCommonComponentsTask task) => _update = task.UpdateProvider;

    protected override void Handle() => Facade = new TransactionFacade(_update);
}
