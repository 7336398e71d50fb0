using Client.Explorer;
using Client.Framework.Windows;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Flow;

/// <summary>Starts a run in the given room when a script outside a stage moves the team there.</summary>
public sealed class MoveTeamImpactExecutor(IClientLogicContext context, ExplorerFacade explorer, ITransactionService transaction, GameLoop loop)
    : ClientImpactExecutor<IImpactMoveTeamData>(context.Logic)
{
    public override ImpactType Id => ImpactType.ImpMoveTeam;

    protected override void OnExecuted(IImpactMoveTeamData data) => loop.Start(Move(data));

    private IEnumerator<Wait?> Move(IImpactMoveTeamData data)
    {
        // The impact runs inside a command, which must end before the next one is sent.
        yield return Wait.EndOfFrame;
        if (context.State.ExplorerState.IsRun.Value)
        {
            yield break;
        }

        explorer.SetPoint(data.Point);
        context.Commands.MoveToExplorer(context.State.ExplorerState.RoomsStatic[data.RoomId].StageId);
        if (context.State.UnitsState.ExplorerUnitsStatic.Length == 0)
        {
            yield break;
        }

        while (transaction.IsInitialized)
        {
            yield return Wait.Until(() => !transaction.IsInitialized);
            // The scenario that waited for that level finishes first: it releases the previous run's subscriptions.
            yield return null;
            yield return Wait.EndOfFrame;
        }

        transaction.Initialize(new ExplorerInitalizer(data.RoomId), _ => { });
    }
}
