/*
 * Links the shared model and its view: states go down unchanged, while the view asks back for the
 * map flag and reports presses of the reserve button.
 */
using Client.Scenes;

namespace Client.Hud;

public interface ISharedUIPresenter
{
    bool GetMapStatePresent();

    void UpdateView(SharedUIPresenter.StateType state, params object[] parameters);

    void ReserveEvent();
}

public sealed class SharedUIPresenter : ISharedUIPresenter
{
    private readonly ISharedUIModel _model;
    private readonly ISharedUIView _view;

    public SharedUIPresenter(ISharedUIModel model, UIData.SharedData uiData)
    {
        _model = model;
        _view = new SharedUIView(this, uiData);
    }

    /// <summary>
    /// BattleMode, FullMapMode, ReserveMode and BattleInTurnMode need a bool at index 0, which the
    /// view casts without a check. Update, Show and Hide take no parameter.
    /// </summary>
    public enum StateType { BattleMode, FullMapMode, ReserveMode, Update, BattleInTurnMode, Show, Hide }

    public bool GetMapStatePresent() => _model.MapExist();

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    /// <summary>
    /// Plays the sound first, then hands the press to the model.
    /// </summary>
    public void ReserveEvent()
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.ReserveTouch);
        _model.Reserve();
    }
}
