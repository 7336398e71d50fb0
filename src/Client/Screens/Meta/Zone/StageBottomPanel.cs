/*
 * Chooses the bar's state from the stage's flags or, where they do not decide, from the tries
 * left. SetData prepares the run buttons, then sets a fixed state or subscribes ShowTries to the
 * tries. Presses are not carried out here but reach the callback as a stage id and a Result. The
 * subscription lasts until Clear or the next SetData, so the owner must call Clear when it closes.
 */
using Base;
using Client.Flow;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>Offers what the player can do with a stage today: run it, auto-win it, buy its tries back, or nothing.</summary>
public sealed class StageBottomPanel : BaseWidgetComponent
{
    private readonly StateTransitionContainer _bottomState = null!;

    /// <summary>The run buttons. Code wires their clicks, and that of <see cref="_priceBuy"/>.</summary>
    private readonly PriceComponent[] _prices = [];
    private readonly PriceComponent _priceBuy = null!;
    private readonly LogicTextComponent? _text = null;
    private readonly TimeComponent? _textRefresh = null;
    private IStagesModel _stages = null!;
    private ITimeModel _time = null!;
    private IStageModel _stage = null!;
    private Action<int, Result>? _callback;

    public enum State
    {
        None = 0,
        Disable = 1,
        Go = 2,
        Buy = 3,
        Transfer = 4,
        OnlyRun = 5,
        OnlyBuy = 6,
        ComingSoon = 7,
    }

    public enum Result
    {
        Buy = 0,
        AutoWin = 1,
        Go = 2,
    }

    [Inject]
    public void Init(IStagesModel stages, ITimeModel time)
    {
        _stages = stages;
        _time = time;
    }

    public void SetData(int id, Action<int, Result>? callback)
    {
        // Without this, the previous stage's tries would go on changing the bar.
        Clear();
        _callback = callback;
        _stage = _stages.GetStage(id);
        // A price that the formula puts at 0 or less is treated like no price, and the buttons get
        // null.
        var runPrice = _stage.Static.Price is { } price && Handler.Logic.GetStateFormula().Calculate(price.Value) > 0 ? price : null;
        Array.ForEach(_prices, button => button.SetData(runPrice, isInteracteble: true, Go));
        var hasAllGoals = _stage.CompleteDifficulty.All(goal => goal.Value);
        // "Repeat" needs all goals reached and the stage unlocked. The same container also takes a
        // State value, set below or by ShowTries.
        _bottomState.SetState(hasAllGoals && !_stage.IsLocked.Value ? "Repeat" : "First");
        // A fixed state needs no subscription, as the tries cannot change it.
        if (GetFixedState() is { } state)
        {
            _bottomState.SetState(state);
        }
        else
        {
            Disposables.Add(_stage.DailyNumbler.Subscribe(ShowTries));
        }
    }

    /// <summary>Stops following the stage's tries.</summary>
    public void Clear() => Disposables.Dispose();

    public void Buy() => _callback?.Invoke(_stage.Id, Result.Buy);

    public void AutoWin() => _callback?.Invoke(_stage.Id, Result.AutoWin);

    public void Go() => _callback?.Invoke(_stage.Id, Result.Go);

    /// <summary>Returns null for a stage whose state depends on its tries.</summary>
    private State? GetFixedState() => _stage switch
    {
        // Before the lock: a stage that is still to come is always locked.
        { Static.ComingSoon: true } => State.ComingSoon,
        { IsLocked.Value: true } => State.Disable,
        { Static.IsTransfer: true } => State.Transfer,
        { Static.Repeatable: false } when _stage.CompleteDifficulty[0].Value => State.Disable,
        _ => null,
    };

    /// <summary>
    /// With 2 tries left a repeatable stage gets Go and another OnlyRun; with 0 they get Buy and
    /// OnlyBuy.
    /// </summary>
    private void ShowTries(int triesLeft)
    {
        var isRepeatable = _stage.Static.Repeatable;
        if (triesLeft > 0)
        {
            _text?.SetArgs(triesLeft, Handler.Settings.PlayerSettings!.StageDailyNumber);
            _bottomState.SetState(isRepeatable ? State.Go : State.OnlyRun);
            return;
        }

        // Filled only once the tries are used up, so the price and the time until the refresh are
        // read at that moment.
        _priceBuy.SetData(_stage.RefreshDailyPrice, isInteracteble: true, Buy);
        _textRefresh?.SetDuration(_time.DailySeconds);
        _bottomState.SetState(isRepeatable ? State.Buy : State.OnlyBuy);
    }
}
