/*
 * Stands between the stamina model and its view: it formats numbers as text, converts the target's
 * world position to a screen point, and plays the touch sound before the resources window opens.
 * State changes are passed down unaltered, and the view then asks for the values it needs.
 */
using System.Numerics;
using Client.Scenes;
using Engine.Graphics;

namespace Client.Hud;

public interface IResourcesPresenter
{
    void UpdateView(ResourcesPresenter.StateType state, params object[] parameters);

    void ResourcesEvent(Vector3 position);

    void StaminaEvent();

    string GetStaminaPresent();

    /// <summary>Where on the screen stamina was just spent, and how much; zero and null when there is nothing to show.</summary>
    (Vector3 screenPoint, string? amount) GetStaminaTargetPresent();
}

public sealed class ResourcesPresenter : IResourcesPresenter
{
    private readonly Camera _camera = IIC.Get<IRuntimeDataStorage>().Get<Camera>();
    private readonly IResourcesModel _model;
    private readonly IResourcesView _view;

    public ResourcesPresenter(IResourcesModel model, UIData.ResourcesData uiData)
    {
        _model = model;
        _view = new ResourcesView(this, uiData);
    }

    public enum StateType { Update, Show, Hide }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public void ResourcesEvent(Vector3 position)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.ResourceTouch);
        _model.ResourcesInfoWindow(position);
    }

    public void StaminaEvent() => _model.StaminaShowWindow();

    public string GetStaminaPresent() => $"{_model.GetStaminaValue()}";

    /// <summary>
    /// Vector3.Zero stands for having no target, both when the model names none and when the
    /// position found is zero. The target is read first, because reading the change resets it.
    /// Spending 5 stamina gives a change of -5 and the text "5"; a second call finds no target and
    /// returns null. Without a target the change stays unread until the next one replaces it.
    /// </summary>
    public (Vector3 screenPoint, string? amount) GetStaminaTargetPresent()
    {
        var target = _model.GetStaminaTarget() is { } id ? IIC.Get<IInteractionControl>().GetPosition(id) : Vector3.Zero;
        return target == Vector3.Zero
            ? (Vector3.Zero, null)
            : (new Vector3(_camera.WorldToScreen(target), 0), $"{Math.Abs(_model.GetStaminaChangeValue())}");
    }
}
