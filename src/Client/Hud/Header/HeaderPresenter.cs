using System.Numerics;
using Client.Explorer;
using Client.Scenes;
using Engine.Text;

namespace Client.Hud;

public interface IHeaderPresenter
{
    void UpdateView(HeaderPresenter.StateType state, params object[] parameters);

    bool GetExitPresent();

    bool GetBattlePresent();

    bool GetReservePresent();

    bool GetFullMapPresent();

    void ExitEvent();

    void InfoEvent(Vector3 position);

    void QuestionEvent();

    string? GetFullMapInfoPresent();

    string? GetRoomInfoPresent();

    string GetReserveInfoPresent();

    (int live, int all) GetBattleInfoPresent();

    /// <summary>Returns null when all living foes are on the field.</summary>
    string? GetWaitingPresent();

    (string? format, Font? font) GetInfoStyle();
}

public sealed class HeaderPresenter : IHeaderPresenter
{
    private readonly IHeaderModel _model;
    private readonly IHeaderView _view;

    public HeaderPresenter(IHeaderModel model, UIData.HeaderData uiData)
    {
        _model = model;
        _view = new HeaderView(this, uiData);
    }

    public enum StateType { Show, Hide, Update, PointToExit }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public bool GetExitPresent() => !_model.ExitDeprecated();

    public bool GetBattlePresent() => _model.IsBattle();

    public bool GetReservePresent() => _model.IsReserve();

    public bool GetFullMapPresent() => _model.IsFullMap();

    public void ExitEvent() => _model.Exit();

    public void InfoEvent(Vector3 position)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.RoomTitleTouch);
        _model.InfoWindow(position);
    }

    public void QuestionEvent() => _model.Question();

    public string? GetFullMapInfoPresent() => IIC.Get<IRoomData>().CurrentStage.Title;

    public string? GetRoomInfoPresent() => IIC.Get<IRoomData>().CurrentRoom.Title;

    public string GetReserveInfoPresent() => "";

    public (int live, int all) GetBattleInfoPresent() => _model.GetBattleMobs();

    public string? GetWaitingPresent() => _model.IsBattle() && !_model.IsReserve() && _model.GetWaitingMobs() is > 0 and var waiting
        ? string.Format(IIC.Get<IUXData>().GetText("battle_waiting").text ?? "{0}", waiting)
        : null;

    public (string? format, Font? font) GetInfoStyle() => IIC.Get<IUXData>().GetText(
        _model.IsFullMap() ? "explore_map_title"
        : _model.IsReserve() ? "explore_reserve_title"
        : _model.IsBattle() ? "battle_title"
        : "explore_title");
}
