using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using RiziVuder.Logic.Static;
using StateType = Client.Hud.HealthPresenter.StateType;

namespace Client.Hud;

/// <summary>A character's health bar, with the preview of the selected ability and the floating numbers.</summary>
public interface IHealthModel
{
    void ChangeVisible(bool show);

    /// <summary>Announces a change (0 is a miss) and refreshes the bar.</summary>
    void Update(int health);

    void UpdatePrecalculate(int value);

    /// <summary>Drops the preview unless a unit is choosing its target.</summary>
    void UpdateForBattleTurn();

    void DeathMode();

    int GetCurrentHealth();

    int GetMaxHealth();

    int GetHealthSegments();

    int GetPrecalculateHealth();

    bool CriticalHealth();

    bool PrecalculateDeath();
}

public sealed class HealthModel : IHealthModel
{
    private readonly ModuleContainer _modules;
    private readonly IHealthPresenter _presenter;
    private int _preview;

    public HealthModel(PersonageUIData.HealthUIData uiData, ModuleContainer modules)
    {
        _modules = modules;
        _presenter = new HealthPresenter(this, uiData);
    }

    private static IPlayerSettings Settings => IIC.Get<IExplorerData>().Player;

    // The module is replaced whenever the character changes its state.
    private IHealthModule? Health => _modules.Get<IHealthModule>();

    public void ChangeVisible(bool show)
    {
        _presenter.UpdateView(show ? StateType.Show : StateType.Hide);
        if (show)
        {
            _presenter.UpdateView(StateType.Update);
        }
    }

    public void Update(int health)
    {
        _presenter.UpdateView(StateType.ChangeHealth, health);
        _presenter.UpdateView(StateType.Update);
    }

    public void UpdatePrecalculate(int value)
    {
        _preview = value;
        _presenter.UpdateView(StateType.Update);
    }

    public void UpdateForBattleTurn()
    {
        if (_preview != 0 && IIC.Get<IBattleController>().CurrentTurn is not (inProgress: false, isUnit: true))
        {
            UpdatePrecalculate(0);
        }
    }

    public void DeathMode() => _presenter.UpdateView(StateType.Death);

    public int GetCurrentHealth() => Health?.CurrentHealth ?? 0;

    public int GetMaxHealth() => Health?.MaxHealth ?? 1;

    public int GetHealthSegments() => Health == null ? 1 : HealthSegments.Count(Settings.HpSegments.Values, GetMaxHealth());

    public int GetPrecalculateHealth() => _preview;

    public bool CriticalHealth() => Health != null && Settings.HpCrit / 100 * GetMaxHealth() >= GetCurrentHealth();

    public bool PrecalculateDeath() => Health != null && _preview < 0 && GetCurrentHealth() + _preview < 1;
}
