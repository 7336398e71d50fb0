/*
 * Coordinates the widgets shared by stage and battle: each mode call is spread over the sub-models
 * concerned and over the presenter, whose view places, hides or locks the reserve button. The
 * modes are passed on and not stored; the only state kept here is whether the room has a map,
 * which the view reads back through the presenter. A press of the reserve button goes up to the UI
 * controller. Dispose must be called to end the subscription to stamina.
 */
using Client.Scenes;
using StateType = Client.Hud.SharedUIPresenter.StateType;

namespace Client.Hud;

/// <summary>The widgets that are shown both on the stage and in battle: header, group buffs, mana, resources and the reserve.</summary>
public interface ISharedUIModel : IDisposable
{
    void ChangeVisible(bool isShow);

    void UpdateForBattleTurn();

    void UpdateForRoom();

    /// <summary>A foe has joined or left.</summary>
    void UpdateForMobs();

    void BattleMode(bool state);

    void FullMapMode(bool state);

    void ReserveMode(bool state);

    void NoMapMode();

    /// <inheritdoc cref="IHeaderModel.IsPanelOpen"/>
    bool IsPanelOpen();

    /// <inheritdoc cref="IHeaderModel.PointToWayBack"/>
    bool PointToWayBack();

    /// <summary>The reserve button was pressed.</summary>
    void Reserve();

    /// <inheritdoc cref="IReserveModel.Prepare"/>
    void PrepareReserve();

    bool MapExist();
}

public sealed class SharedUIModel : ISharedUIModel
{
    private readonly ISharedUIPresenter _presenter;
    private readonly IHeaderModel _headerModel;
    private readonly IGroupBuffsModel _groupBuffsModel;
    private readonly IManaModel _manaModel;
    private readonly IResourcesModel _resourcesModel;
    private readonly IReserveModel _reserveModel;
    /// <summary>
    /// Starts as true and is cleared by NoMapMode; nothing sets it again, so the change lasts as
    /// long as this object.
    /// </summary>
    private bool _mapExist = true;

    public SharedUIModel(
        UIData.SharedData shared,
        UIData.HeaderData header,
        UIData.GroupBuffsData groupBuffs,
        UIData.ManaData mana,
        UIData.ResourcesData resources,
        UIData.ReserveData reserve)
    {
        _headerModel = new HeaderModel(header);
        _groupBuffsModel = new GroupBuffsModel(groupBuffs);
        _manaModel = new ManaModel(mana);
        _resourcesModel = new ResourcesModel(resources);
        _reserveModel = new ReserveModel(reserve);
        // The view adds its click handler here, so the sub-models are created first.
        _presenter = new SharedUIPresenter(this, shared);
        _headerModel.ChangeVisible(true);
        ShowCounters(true);
    }

    /// <summary>
    /// Switches only the shared container; the sub-models keep their own visibility.
    /// </summary>
    public void ChangeVisible(bool isShow) => _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);

    /// <summary>
    /// Locks the reserve button again on each turn; BattleMode(false) is what unlocks it.
    /// </summary>
    public void UpdateForBattleTurn() => _presenter.UpdateView(StateType.BattleInTurnMode, true);

    public void UpdateForRoom() => _headerModel.Update();

    public void UpdateForMobs() => _headerModel.Update();

    /// <summary>
    /// Two view states are needed, since the first only moves the widgets and the second only locks
    /// or unlocks the button. Leaving battle passes false to both, which restores the stage layout
    /// and frees the button.
    /// </summary>
    public void BattleMode(bool state)
    {
        _headerModel.BattleMode(state);
        _groupBuffsModel.ChangeMode(state);
        _presenter.UpdateView(StateType.BattleMode, state);
        // The reserve button is locked for the whole battle, also before the first turn.
        _presenter.UpdateView(StateType.BattleInTurnMode, state);
    }

    /// <summary>
    /// Covers the screen with the map, so the counters and the reserve button are hidden for as
    /// long as it is open.
    /// </summary>
    public void FullMapMode(bool state)
    {
        _headerModel.FullMapMode(state);
        ShowCounters(!state);
        _presenter.UpdateView(StateType.FullMapMode, state);
    }

    /// <summary>
    /// Works like FullMapMode but also slides the reserve panel. Neither mode is remembered, so
    /// leaving either one shows the counters again.
    /// </summary>
    public void ReserveMode(bool state)
    {
        _headerModel.ReserveMode(state);
        _reserveModel.ChangeVisible(state);
        ShowCounters(!state);
        _presenter.UpdateView(StateType.ReserveMode, state);
    }

    public void NoMapMode()
    {
        // Has to be set before the update, because the view asks for it while it picks the layout.
        _mapExist = false;
        _presenter.UpdateView(StateType.Update);
    }

    public bool IsPanelOpen() => _headerModel.IsPanelOpen();

    public bool PointToWayBack() => _headerModel.PointToWayBack();

    /// <summary>
    /// Goes through the UI controller instead of calling ReserveMode here, so that the controller
    /// takes part in the change of mode.
    /// </summary>
    public void Reserve() => IIC.Get<IUIController>().ReserveMode(true);

    public void PrepareReserve() => _reserveModel.Prepare();

    public bool MapExist() => _mapExist;

    public void Dispose()
    {
        _groupBuffsModel.Dispose();
        _manaModel.Dispose();
        _resourcesModel.Dispose();
    }

    /// <summary>
    /// Group buffs, mana and resources are shown and hidden together; the header isn't among them,
    /// as it has modes of its own.
    /// </summary>
    private void ShowCounters(bool show)
    {
        _groupBuffsModel.ChangeVisible(show);
        _manaModel.ChangeVisible(show);
        _resourcesModel.ChangeVisible(show);
    }
}
