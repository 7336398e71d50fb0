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
        Disposable.Add(_handler.Player.Level.Subscribe(level => _state.SetState(level >= dailyLevel ? "Enable" : "Disable")));
    }
}
