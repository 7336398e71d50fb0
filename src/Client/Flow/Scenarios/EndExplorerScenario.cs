using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Explorer;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Systems.Transitions;
using TurnBasedLogic.Contracts;

namespace Client.Flow;

/// <summary>Leads from a stage back to the hall. The result is false if the player stays on the stage.</summary>
/// <param name="next">Runs after the result window, before the hall is entered.</param>
/// <param name="victor">The foe that the team lost its last battle to; null if it didn't lose.</param>
public sealed class EndExplorerScenario(LeaveCode code, int stageId, IBaseYieldScenario next, IMob? victor) : BaseYieldDataScenario<bool>
{
    private DropCalculator _drop = null!;
    private IGuiService _gui = null!;
    private ITransactionService _transaction = null!;
    private IClientLogicContext _context = null!;
    private IChangesApplier _applier = null!;
    private GamePlatform _platform = null!;
    private GuiServiceData<ExplorerEndModel>? _endWindow;
    private bool _isClosed;

    public LeaveCode Code => code;

    /// <summary>True once the run is certain to end; further leave requests must then be ignored.</summary>
    public bool IsFinal { get; private set; }

    [Inject]
    public void Init(
        DropCalculator drop, IGuiService gui, ITransactionService transaction, IClientLogicContext context, IChangesApplier applier, GamePlatform platform)
    {
        _platform = platform;
        _drop = drop;
        _gui = gui;
        _transaction = transaction;
        _context = context;
        _applier = applier;
    }

    /// <summary>Hides the end window for a newer leave request. The scenario then never reports a result.</summary>
    public void SetClose()
    {
        _isClosed = true;
        _endWindow?.Hide();
    }

    protected override IEnumerator<Wait?> Run(ScenarioYieldData<bool> data)
    {
        var isVictory = code == LeaveCode.CompleteStage;
        if (isVictory)
        {
            MakeFinal();
            _context.Commands.EndExplorer([], LogExplorerType.FinishImpact);
        }

        _endWindow = _gui.GetData<ExplorerEndModel>();
        _endWindow.Model.Init(code, stageId, victor);
        yield return Wait.For(_gui.WaitWindowClose(_endWindow));
        if (_isClosed)
        {
            yield break;
        }

        if (TryStay(_endWindow.Model.State))
        {
            data.SetResult(false);
            yield break;
        }

        MakeFinal();

        // A dialog that was open when the run ended would follow the player into the hall, with offers that only hold during a run.
        _gui.Logic.CloseAllScreens();
        _drop.FinishStage(stageId);
        var resultWindow = _gui.GetData<ExplorerResultModel>();
        resultWindow.Model.SetDrop(_drop);
        yield return Wait.For(_gui.WaitWindowClose(resultWindow));
        if (!isVictory && _context.State.ExplorerState.IsRun.Value)
        {
            _context.Commands.EndExplorer([], GetDefeatType());
        }

        _context.Commands.PlayerLevelUp();
        yield return Wait.For(_transaction.ExecuteAsync(next));
        yield return Wait.For(_transaction.InitializeAsync(new LobbyInitalizer(needActivateImpact: true)));
        if (!isVictory && _context.State.ExplorerState.IsRun.Value)
        {
            // The hall has sent the player back into an opening stage.
            _platform.Notices.Add("notice_run_again");
        }

        data.SetResult(true);
    }

    // A won run, a beaten team and an abandoned battle cannot go on, whatever the answer.
    private bool TryStay(EndExplorerResult answer)
    {
        if (code is not (LeaveCode.Cancel or LeaveCode.NullStamina) || answer == EndExplorerResult.Exit)
        {
            return false;
        }

        if (answer == EndExplorerResult.Buy)
        {
            _context.Commands.RefreshStamina();
        }

        return true;
    }

    private void MakeFinal()
    {
        IsFinal = true;
        // The frames of an interrupted turn will never play, but their gains must still reach the views.
        _applier.ApplyWaitingBatches();
    }

    private LogExplorerType GetDefeatType() => code switch
    {
        LeaveCode.AllDead => LogExplorerType.FinishLose,
        LeaveCode.NullStamina => LogExplorerType.FinishStamina,
        _ => LogExplorerType.FinishInterface,
    };
}
