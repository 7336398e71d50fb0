using Base;
using Client.Explorer;
using Client.Hud;
using Client.Scenes;
using Engine.Loop;

namespace Client.Personages;

/// <summary>Turns changes of a character's health into the overlay's numbers, effects and hit reactions.</summary>
public abstract class HealthModule : IHealthModule, IDisposable
{
    protected readonly ModuleContainer modules;

    /// <summary>Delays the numbers of hits, one after another.</summary>
    protected readonly CoroutineTaskManager TASK_MANAGER = new();

    private readonly IObservableValue<float> _healthProperty;
    private readonly IDisposable _healthSubscriber;
    private int _storeCurrentHp;

    protected HealthModule(IObservableValue<float> health, ModuleContainer modules)
    {
        this.modules = modules;
        _healthProperty = health;
        _storeCurrentHp = CurrentHealth;
        _healthSubscriber = health.SubscribeToChanges(UpdateHealth);
    }

    public int CurrentHealth => (int)_healthProperty.Value;

    public abstract int MaxHealth { get; }

    public virtual void Dispose() => _healthSubscriber.Dispose();

    /// <summary>Reacts to a hit or a miss that the character has survived.</summary>
    protected abstract void GettingHit();

    /// <summary>Called once, for the hit that takes the last health.</summary>
    protected virtual void Die()
    {
    }

    private void UpdateHealth(float value)
    {
        LogUtility.Trace($"<UpdateHealth> {(int)value}/{_storeCurrentHp}", LogSystemType.Personage_HealthModule);
        if (_storeCurrentHp < 1)
        {
            return;
        }

        var change = Math.Max((int)value, 0) - _storeCurrentHp;
        _storeCurrentHp += change;
        if (change > 0)
        {
            ShowChange(change);
            modules.Require<IEffectModule>().PlayHeal();
            return;
        }

        ShowHit(change);
        if (_storeCurrentHp > 0)
        {
            GettingHit();
        }
        else
        {
            Die();
        }
    }

    private void ShowHit(int change)
    {
        if (change == 0)
        {
            modules.Require<IEffectModule>().PlayDodge();
        }
        else
        {
            modules.Require<IViewModule>().Flash();
        }

        var delay = IIC.Get<IExplorerData>().Game.WaitGettingHitDigits;
        if (delay > 0)
        {
            TASK_MANAGER.AddTask(Wait.Seconds(delay), () => ShowChange(change));
        }
        else
        {
            ShowChange(change);
        }
    }

    // A unit in the reserve keeps its health module but has no overlay.
    private void ShowChange(int change) => modules.Get<IPersonageUIModel>()?.UpdateHealth(change);
}
