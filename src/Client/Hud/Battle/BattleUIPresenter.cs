using Client.Scenes;

namespace Client.Hud;

public interface IBattleUIPresenter
{
    void SpeedEvent();

    int GetSpeedValuePresent();

    void UpdateView(BattleUIPresenter.StateType state, params object[] parameters);
}

public sealed class BattleUIPresenter : IBattleUIPresenter
{
    private readonly IBattleUIModel _model;
    private readonly IBattleUIView _view;

    public BattleUIPresenter(IBattleUIModel model, UIData.BattleData uiData)
    {
        _model = model;
        _view = new BattleUIView(this, uiData);
    }

    public enum StateType { UpdateUnit, UpdateSpeed, Show, Hide }

    public void SpeedEvent()
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.BattleSpeedTouch);
        _model.ChangeSpeed();
    }

    public int GetSpeedValuePresent() => (int)_model.GetSpeedValue();

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);
}
