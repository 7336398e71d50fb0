/*
 * Turns the model's mana numbers into a fill share and a text for the view, and passes the view's
 * click on as a sound and a window.
 */
using System.Numerics;
using Client.Scenes;

namespace Client.Hud;

public interface IManaPresenter
{
    void UpdateView(ManaPresenter.StateType state, params object[] parameters);

    float GetManaValuePresent();

    string GetManaPresent();

    /// <summary>The points of mana that the bar has room for.</summary>
    int GetPointsPresent();

    void InfoEvent(Vector3 position);
}

public sealed class ManaPresenter : IManaPresenter
{
    private readonly IManaModel _model;
    private readonly IManaView _view;

    public ManaPresenter(IManaModel model, UIData.ManaData uiData)
    {
        // Must precede the view, whose constructor already asks for the number of points.
        _model = model;
        _view = new ManaView(this, uiData);
    }

    public enum StateType { Update, Show, Hide }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    /// <summary>
    /// The cast avoids integer division, and the clamp keeps mana above the bar's room at full: 7
    /// of 10 gives 0.7, 12 of 10 gives 1.
    /// </summary>
    public float GetManaValuePresent() => Math.Clamp((float)_model.GetCurrentMana() / _model.GetMaxMana(), 0, 1);

    public string GetManaPresent() => $"{_model.GetCurrentMana()}/{_model.GetCurrentMaxMana()}";

    public int GetPointsPresent() => _model.GetMaxMana();

    public void InfoEvent(Vector3 position)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.ResourceTouch);
        _model.InfoWindow(position);
    }
}
