/*
 * Watches the player's stamina and tells the presenter about each change. The view then pulls the
 * new value, the target and the size of the change back through the presenter. The change is kept
 * between the notification and that reading, and is cleared by the first read. Clicks come the
 * other way and open the resources or the stamina window.
 */
using System.Numerics;
using Base;
using Client.Explorer;
using Client.Scenes;
using StateType = Client.Hud.ResourcesPresenter.StateType;

namespace Client.Hud;

/// <summary>The stamina counter and the button of the resources popup.</summary>
public interface IResourcesModel : IDisposable
{
    void ChangeVisible(bool show);

    void ResourcesInfoWindow(Vector3 position);

    void StaminaShowWindow();

    int GetStaminaValue();

    /// <summary>The interactive object that stamina was just spent on, if any.</summary>
    int? GetStaminaTarget();

    /// <summary>Returns the last change of stamina, once; after that 0.</summary>
    int GetStaminaChangeValue();
}

public sealed class ResourcesModel : IResourcesModel
{
    private readonly IExplorerData _explorer = IIC.Get<IExplorerData>();
    private readonly IResourcesPresenter _presenter;
    private readonly IDisposable _subscription;
    /// <summary>
    /// The value at the last notification, against which the next change is measured.
    /// </summary>
    private int _shownStamina;
    private int _staminaChange;

    public ResourcesModel(UIData.ResourcesData uiData)
    {
        _presenter = new ResourcesPresenter(this, uiData);
        // Must precede the subscription, so that a first callback with an unchanged value gives a
        // change of 0. The presenter has to exist by then too, because the handler calls it.
        _shownStamina = GetStaminaValue();
        _subscription = _explorer.Stamina.Subscribe(_ => OnStaminaChanged());
    }

    public void ChangeVisible(bool show) => _presenter.UpdateView(show ? StateType.Show : StateType.Hide);

    public void ResourcesInfoWindow(Vector3 position) => IIC.Get<IUXCommands>().ShowWindow(ExplorerWindow.Resources, position, null);

    public void StaminaShowWindow() => IIC.Get<IUXCommands>().ShowStamina(null);

    public int GetStaminaValue() => _explorer.Stamina.Value?.Value ?? 0;

    /// <summary>
    /// Stamina that was gained has no target. Ask for this before GetStaminaChangeValue, which
    /// clears the sign that is tested here.
    /// </summary>
    public int? GetStaminaTarget() => _staminaChange < 0 ? _explorer.Stamina.Value?.TargetObject : null;

    public int GetStaminaChangeValue()
    {
        var change = _staminaChange;
        _staminaChange = 0;
        return change;
    }

    public void Dispose() => _subscription.Dispose();

    private void OnStaminaChanged()
    {
        // Going from 20 to 15 stores -5. The difference replaces an unread one instead of adding
        // to it, and it must be taken before the shown value is overwritten.
        _staminaChange = GetStaminaValue() - _shownStamina;
        _shownStamina = GetStaminaValue();
        _presenter.UpdateView(StateType.Update);
    }
}
