using System.Numerics;
using Client.Scenes;
using Engine.Assets;

namespace Client.Hud;

public interface IGroupBuffsPresenter
{
    void UpdateView(GroupBuffsPresenter.StateType state, params object[] parameters);

    void BuffsInfoEvent(Vector3 position);

    List<Picture> GetBuffsPresent();
}

public sealed class GroupBuffsPresenter : IGroupBuffsPresenter
{
    private readonly IGroupBuffsModel _model;
    private readonly IGroupBuffsView _view;

    public GroupBuffsPresenter(IGroupBuffsModel model, UIData.GroupBuffsData uiData)
    {
        _model = model;
        _view = new GroupBuffsView(this, uiData);
    }

    public enum StateType { Update, BattleMode, Show, Hide }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public void BuffsInfoEvent(Vector3 position)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.GroupBuffTouch);
        _model.BuffInfoWindow(position);
    }

    public List<Picture> GetBuffsPresent() => [.. _model.GetBuffs().Select(icon => UIController.GetImageOrDefault(icon)).OfType<Picture>()];
}
