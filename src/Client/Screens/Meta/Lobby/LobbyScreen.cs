using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>The hall's view. It keeps the daily tasks locked until the player's level opens them.</summary>
public sealed class LobbyScreen : BaseWindow<LobbyModel>
{
    private const string DailyTitleLabel = "warn_lock_daily_title";
    private const string DailyLabel = "warn_lock_daily";

    private readonly StateTransitionContainer _state = null!;
    private readonly LogicTextComponent _dailyLock = null!;
    private readonly Button? _daily = null;
    private readonly SceneObject? _tutorialTask = null;
    private readonly List<Opening> _openings = [];
    private ViewDataHandler _handler = null!;
    private LobbyModel? _model;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnCreated() => _daily?.Click.Add(() => _model?.ShowAchievements(DailyTitleLabel, DailyLabel));

    protected override void OnIniting(LobbyModel model)
    {
        _model = model;
        _tutorialTask?.SetActive(false);
        var dailyLevel = _handler.Settings.PlayerSettings!.DailyTaskLevel;
        _dailyLock.SetArgs(dailyLevel);
        Disposable.Add(_handler.Player.Level.Subscribe(level =>
        {
            _state.SetState(level >= dailyLevel ? "Enable" : "Disable");
            LightUpBuildings(model.ShownLevel ?? level, level);
            model.ShownLevel = level;
        }));
    }

    private void LightUpBuildings(int oldLevel, int level)
    {
        foreach (var opening in _openings)
        {
            var unlockLevel = _handler.GetBuilding(opening.BuildingId).UnlockLevel;
            opening.Effect.SetActive(oldLevel < unlockLevel && unlockLevel <= level);
        }
    }

    /// <summary>What plays when the hall first shows a building that has just opened.</summary>
    public sealed class Opening
    {
        public int BuildingId { get; init; }

        public SceneObject Effect { get; init; } = null!;
    }
}
