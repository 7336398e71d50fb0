/*
 * Builds a TransactionFacade on the shared update provider and wraps it in a TransactionService
 * for other code to resolve. SetContext has to run before Handle, which passes the stored provider
 * to the facade.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Systems.Contracts;
using Systems.Initialize;
using Systems.Transitions;

namespace InitializeTask;

/// <summary>Creates the service that runs scenarios, level initialisers and view transitions.</summary>
public sealed class InitTransactionServiceTask : InitSyncTaskBase, IDependedCondtionContext<InitCommonComponentsTask>
{
    private IUpdateProvider _update = null!;

    public TransactionFacade Facade { get; private set; } = null!;

    public TransactionService Service { get; private set; } = null!;

    public void SetContext(InitCommonComponentsTask task) => _update = task.UpdateProvider;

    protected override void Handle()
    {
        Facade = new TransactionFacade(_update);
        Service = new TransactionService(Facade, ElementsManager.GetDiObject<InjectionContainer>()!);
        // The same TransactionService object answers for both contracts, so callers that resolve
        // either one work through the same facade.
        ElementsManager
            .AddInjectObject<ITransactionService>(Service)
            .AddInjectObject<IStateTransitionExecutor>(Service)
            .AddInjectObject<IStateModifier>(new StateModifier());
    }
}
