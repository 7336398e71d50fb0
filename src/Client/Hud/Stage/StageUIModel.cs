using Client.Battle;
using Client.Explorer;
using Client.Scenes;
using static Client.Scenes.InputController;
using StateType = Client.Hud.StageUIPresenter.StateType;

namespace Client.Hud;

/// <summary>The widgets of exploration: the map, and the hint that tells an idle player to walk on.</summary>
public interface IStageUIModel : IDisposable
{
    void ChangeVisible(bool isShow);

    void FullMapMode(bool state);

    void ReserveMode(bool state);

    void UnitMove(bool state);

    void PointTheWay();

    void UpdateForBattleState();

    void UpdateForRoom();

    void UpdateForInteractiveObject(string roomId, string id);

    bool MapExist();
}

public sealed class StageUIModel : IStageUIModel
{
    private const float InactionSeconds = 10;

    private readonly IStageUIPresenter _presenter;
    private readonly IMapModel? _mapModel;
    private CoroutineTaskManager.ITask? _inactionTimer;
    private bool _wantsHint;
    private bool _isHintShown;
    private DirectionType _hintSide;

    public StageUIModel(UIData.StageData stage, UIData.MapData map)
    {
        _presenter = new StageUIPresenter(stage);
        if (IIC.Get<IRuntimeDataStorage>().Get<CommonSceneData>().Map is not { } template)
        {
            return;
        }

        _mapModel = new UI.MapModel(map, template, IIC.Get<IRoomData>().GetAllRooms());
        _mapModel.ChangeVisible(true);
        _mapModel.UpdateMap(IIC.Get<IInteractionControl>().GetStageInteractives());
        _mapModel.StageMode();
    }

    private static BattleStateType BattleState => IIC.Get<IBattleController>().State;

    public void ChangeVisible(bool isShow) => _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);

    public void FullMapMode(bool state)
    {
        _presenter.UpdateView(StateType.FullMapMode, state);
        _mapModel?.FullMap(state);
        SuspendHint(state);
    }

    public void ReserveMode(bool state) => SuspendHint(state);

    public void UnitMove(bool state)
    {
        if (!state)
        {
            StartTimer();
            return;
        }

        _inactionTimer?.Stop();
        SetHint(false);
    }

    public void PointTheWay()
    {
        if (_isHintShown)
        {
            _presenter.UpdateView(StateType.DirectionHelper);
            return;
        }

        SetHint(true);
    }

    public void UpdateForBattleState()
    {
        switch (BattleState)
        {
            case BattleStateType.Begin:
                SetHint(false);
                _mapModel?.BattleMode();
                break;
            case BattleStateType.NonActive:
                SetHint(true);
                StartTimer();
                _mapModel?.StageMode();
                break;
        }
    }

    public void UpdateForRoom()
    {
        SetHint(BattleState == BattleStateType.NonActive);
        if (_wantsHint)
        {
            StartTimer();
        }

        _mapModel?.UpdateRoom();
    }

    public void UpdateForInteractiveObject(string roomId, string id)
    {
        var (icon, position) = IIC.Get<IInteractionControl>().GetMapData(roomId, id);
        _mapModel?.UpdateInteractive(roomId, id, icon, position);
        if (_isHintShown && IIC.Get<IInteractionControl>().FindSideToGo() != _hintSide)
        {
            ShowHint(true);
        }
    }

    public bool MapExist() => _mapModel != null;

    public void Dispose()
    {
        _inactionTimer?.Stop();
        _mapModel?.Dispose();
    }

    private void SetHint(bool isOn)
    {
        _wantsHint = isOn;
        ShowHint(isOn);
    }

    private void ShowHint(bool isOn)
    {
        _isHintShown = isOn;
        _hintSide = isOn ? IIC.Get<IInteractionControl>().FindSideToGo() : DirectionType.None;
        if (_hintSide != DirectionType.None)
        {
            _presenter.UpdateView(StateType.HintSide, _hintSide);
        }

        _presenter.UpdateView(StateType.DirectionHelper, _hintSide != DirectionType.None);
    }

    private void SuspendHint(bool isSuspended)
    {
        if (isSuspended)
        {
            _inactionTimer?.Stop();
            ShowHint(false);
        }
        else if (_wantsHint)
        {
            StartTimer();
        }
    }

    // An earlier timer keeps running; only the latest one can be stopped.
    private void StartTimer() => _inactionTimer = HudTasks.After(InactionSeconds, DirectionHelperHandler);

    private void DirectionHelperHandler()
    {
        _inactionTimer = null;
        if (!_isHintShown)
        {
            SetHint(true);
            return;
        }

        _presenter.UpdateView(StateType.DirectionHelper);
        StartTimer();
    }
}
