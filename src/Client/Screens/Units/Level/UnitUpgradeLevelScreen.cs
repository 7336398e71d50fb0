/*
 * Sells levels of one unit and redraws itself whenever that level changes. SetUnit keeps the id
 * and the callback, subscribes to the level and draws it once; each later change raises
 * LevelUpEvent and runs UpgradeLevelParams again. That method works out the cap, restarts the step
 * control and binds the price and the parameter rows to it. The count the player confirms goes out
 * through the callback.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Templates;

namespace Client.Screens.Units;

/// <summary>Buys one level or several, up to the player's own.</summary>
public sealed class UnitUpgradeLevelScreen : BaseWindow<UnitUpgradeLevelModel>
{
    private readonly UnitItemView _itemView = null!;
    private readonly LevelControls _controls = null!;
    private readonly LogicTextComponent _levelText = null!;

    /// <summary>Says why the level cannot be raised now.</summary>
    private readonly LogicTextComponent _limitText = null!;

    /// <summary>Warns that buying a level drops the experience gathered towards it.</summary>
    private readonly LogicTextComponent _lossText = null!;

    private ViewDataHandler _handler = null!;
    private IDisposable? _levelSubscription;
    private int _id;
    private Action<int>? _callback;

    /// <summary>Raised once for each level gained.</summary>
    public TemplateEvent LevelUpEvent { get; } = new();

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    /// <param name="callback">Gets the number of levels to buy.</param>
    public void SetUnit(int id, IObservableValue<int> level, Action<int> callback)
    {
        // The id and the callback are stored before the first draw, since UpgradeLevelParams and
        // ShowLoss read them.
        _id = id;
        _callback = callback;
        // Without this a second call would leave the screen listening to the former unit's level
        // too.
        _levelSubscription?.Dispose();
        _levelSubscription = level.SubscribeToChanges(value =>
        {
            LevelUpEvent.Invoke();
            UpgradeLevelParams(value);
        });
        // Draws the present level directly, so that opening the screen does not raise
        // LevelUpEvent.
        UpgradeLevelParams(level.Value);
    }

    public void UpgradeLevelParams(int level)
    {
        var top = _handler.UnitStatic.UnitLevels.Count;
        // The lower of the player's level and the number of level records: player level 12 with 10
        // records gives 10.
        var cap = Math.Min(_handler.Player.Level.Value, top);
        _levelText.SetArgs(level);
        // Compared with the top and not the cap, so a unit held back just by the player's level
        // gets the limit text.
        _limitText.SetLabel(level < top ? "units_level_limit" : "units_level_top");
        ShowLoss(level, cap);
        _controls.Dispose();
        // Init goes before Bind, because the price and the rows are worked out from the current
        // and chosen levels that it sets.
        _controls.Progress.Init(level, level, cap);
        _controls.Bind(_id, UnitStatView.AllParams, LevelControls.GetState(level, cap), _callback);
    }

    protected override void OnIniting(UnitUpgradeLevelModel model)
    {
        _itemView.SetStatic(model.Id);
        SetUnit(model.Id, model.Level, model.UpgradeLevel);
    }

    private void ShowLoss(int level, int cap)
    {
        var experience = _handler.UnitsModel.Get(_id).Data!.Exp.Value;
        // The parent is switched, so the whole notice goes away when there is no experience to
        // lose or no level to buy.
        _lossText.Object.Parent!.SetActive(experience > 0 && level < cap);
        // The threshold comes from the next level's record: at level 4 it is ExpMin of level 5, or
        // 0 if there is no such record.
        _lossText.SetArgs(experience, _handler.UnitStatic.UnitLevels.Values.FirstOrDefault(step => step.Level == level + 1)?.ExpMin ?? 0);
    }

    protected override void OnDisposing()
    {
        _levelSubscription?.Dispose();
        _controls.Dispose();
    }
}
