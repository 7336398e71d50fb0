using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Meta;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>Shows the stage's goals and the stamina when a run stops, and lets the player go home, go on or buy stamina.</summary>
public sealed class ExplorerEndScreen : BaseWindow<ExplorerEndModel>
{
    private readonly StageItemView _view = null!;
    private readonly StageSpecTargetWidget? _specTargetWidget = null;
    private readonly LogicTextComponent _stamina = null!;
    private readonly LogicTextComponent _countIntractiveObjects = null!;
    private readonly LogicTextComponent _buyStamina = null!;
    private readonly PriceComponent _priceComponent = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly SimpleContainerHandler? _missionContainer = null;
    private readonly StatViewComponent _victor = null!;
    private ViewDataHandler _handler = null!;
    private ITransactionService _transactions = null!;
    private ExplorerEndModel _model = null!;

    public enum State { Pause, DeadUnits, Stamina, Complete, Won }

    [Inject]
    public void Init(ViewDataHandler handler, ITransactionService transactions)
    {
        _handler = handler;
        _transactions = transactions;
    }

    public void Exit() => Answer(EndExplorerResult.Exit);

    public void Cancel() => Answer(EndExplorerResult.Cancel);

    /// <summary>Buys stamina. If the stamina has run out, the window has opened by itself.</summary>
    public void Buy()
    {
        if (_model.IsForce == LeaveCode.NullStamina)
        {
            _transactions.Execute(new PurchaseQuestion(() => Answer(EndExplorerResult.Buy)));
        }
        else
        {
            Answer(EndExplorerResult.Buy);
        }
    }

    protected override void OnIniting(ExplorerEndModel model)
    {
        _model = model;
        _view.SetData(model.StageId, model.StageModel);
        _specTargetWidget?.SetData(model.StageId);
        _stamina.SetArgs(model.Stamina);
        _countIntractiveObjects.SetArgs(model.CompleteInteractive, model.MaxInteractive);
        _missionContainer?.SetData(model.MissionUnits, (id, item) =>
            item.GetItemComponent<StatViewComponent>().SetData(null, null, _handler.UnitStatic.Units[id].OrvanId));
        _priceComponent.SetData(model.Price, isInteracteble: true, Buy);
        _buyStamina.SetArgs(model.BuyStamina);
        ShowVictor(model.Victor);
        _state.SetState(model switch
        {
            { IsForce: LeaveCode.NullStamina } => State.Stamina,
            { AllUnitsDead: true } => State.DeadUnits,
            { IsForce: LeaveCode.Cancel } => State.Pause,
            { IsForce: LeaveCode.CompleteStage } => State.Won,
            _ => State.Complete,
        });
    }

    /// <summary>Explains the foe that the team lost to by its trick, the last of its abilities.</summary>
    private void ShowVictor(IMob? victor)
    {
        _victor.Object.SetActive(victor != null);
        if (victor != null)
        {
            var trick = _handler.GetMobAbilities(victor.Id).Max();
            _victor.SetData(victor.Title, _handler.UnitStatic.Abilities[trick].Description, victor.OrvanId);
        }
    }

    private void Answer(EndExplorerResult result)
    {
        _model.SetStateResult(result);
        Close();
    }
}
