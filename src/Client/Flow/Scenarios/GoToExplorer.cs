using Client.Framework.App;
using Client.Framework.Windows;
using Client.Screens.Units;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Lets the player pick a team on the pier, then starts the run and enters its stage.</summary>
public sealed class GoToExplorer(int stageId) : BaseYieldScenario
{
    private IClientLogicContext _context = null!;
    private ITransactionService _transaction = null!;
    private IGuiService _gui = null!;

    [Inject]
    public void Init(IClientLogicContext context, ITransactionService transaction, IGuiService gui)
    {
        _context = context;
        _transaction = transaction;
        _gui = gui;
    }

    protected override IEnumerator<Wait?> Run()
    {
        var pier = _gui.GetData<TransportModel>();
        var answer = new GuiProgressData();
        yield return Wait.For(pier.ShowAsync(model => model.SetData(stageId, answer.Finish), skipLogic: false));
        yield return Wait.For(answer);
        if (!pier.Model.IsContinue)
        {
            yield break;
        }

        // A traveller's panel offers quick runs on the pier too. After the last one, the zone offers to buy runs back.
        if (_context.State.ExplorerState.Stages[stageId].DailyNumber.Value <= 0)
        {
            yield return Wait.For(pier.HideAcync());
            yield break;
        }

        _context.Commands.StartExplorer(stageId);
        if (_context.State.UnitsState.ExplorerUnitsStatic.Length > 0)
        {
            _transaction.Initialize(new ExplorerInitalizer(), _ => { });
        }
    }
}
