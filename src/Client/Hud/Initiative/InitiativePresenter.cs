/*
 * Sits between the model and the view of the strip of portraits. Commands to refresh, show or hide
 * pass to the view unchanged; on a refresh the view calls back for the queue and the repeated
 * turns, and gets the model's lists with the icon names turned into pictures. A click on a
 * portrait travels the other way, to the model.
 */
using Client.Framework.Resources;
using Client.Scenes;
using Engine.Assets;

namespace Client.Hud;

public interface IInitiativePresenter
{
    void UpdateView(InitiativePresenter.StateType state, params object[] parameters);

    List<(Picture? icon, bool isUnit, int id)> GetInitiativeQueuePresent();

    List<(int place, Picture? icon, bool isUnit, int id)> GetRepeatedTurnsPresent();

    void BattleMemberEvent(int id, bool isUnit);
}

public sealed class InitiativePresenter : IInitiativePresenter
{
    private readonly IInitiativeModel _model;
    private readonly IInitiativeView _view;

    public InitiativePresenter(IInitiativeModel model, UIData.InitiativeData uiData)
    {
        _model = model;
        _view = new InitiativeView(this, uiData);
    }

    public enum StateType { Update, Show, Hide }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public List<(Picture? icon, bool isUnit, int id)> GetInitiativeQueuePresent() =>
    [
        .. _model.GetInitiativeQueue().Select(member => (GetPortrait(member.icon), member.isUnit, member.id)),
    ];

    public List<(int place, Picture? icon, bool isUnit, int id)> GetRepeatedTurnsPresent() =>
    [
        .. _model.GetRepeatedTurns().Select(turn => (turn.place, GetPortrait(turn.icon), turn.isUnit, turn.id)),
    ];

    public void BattleMemberEvent(int id, bool isUnit)
    {
        // The sound plays for any click, even when the model then declines to flash the member.
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.InitiativeTouch);
        _model.BattleMemberBacklight(id, isUnit);
    }

    private static Picture? GetPortrait(string? icon) => UIController.GetImageOrDefault(icon, ResourceType.Initiative);
}
