using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using RiziVuder.Logic;
using StateType = Client.Hud.ReservePresenter.StateType;

namespace Client.Hud;

/// <summary>The panel of the units that wait in reserve or have fallen.</summary>
public interface IReserveModel
{
    void ChangeVisible(bool isShow);

    /// <summary>Fills the hidden panel, so that its first opening costs no late frame.</summary>
    void Prepare();

    List<int> GetReservedUnits();

    string? GetUnitOrvanId(int id);

    bool UnitFamiliarIsActive(int id);

    (int current, int max) GetUnitHealth(int id);

    int GetUnitRarity(int id);

    int GetHealthSegments(int maxHp);

    bool IsCriticalHealth(int hp, int maxHp);
}

public sealed class ReserveModel : IReserveModel
{
    private readonly IExplorerData _explorer = IIC.Get<IExplorerData>();
    private readonly IReservePresenter _presenter;

    public ReserveModel(UIData.ReserveData uiData) => _presenter = new ReservePresenter(this, uiData);

    public void ChangeVisible(bool isShow) => _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);

    public void Prepare() => _presenter.UpdateView(StateType.Update);

    // In the order in which they join the team; slots of the reserve count down from -1, and fallen units have lower ones.
    public List<int> GetReservedUnits() =>
        [.. IIC.Get<IUnitsControl>().ReserveUnits.Select(unit => unit.Parameters()).OrderByDescending(unit => unit.Slot).Select(unit => unit.Id)];

    public string? GetUnitOrvanId(int id) => FindData(id)?.StaticData.OrvanId;

    // Units outside the team have no familiar module.
    public bool UnitFamiliarIsActive(int id) =>
        Find(id)?.GetModule<IFamiliarModule>()?.IsActive ?? FindData(id)?.UnlockFamiliar.Value ?? false;

    public (int current, int max) GetUnitHealth(int id)
    {
        if (Find(id)?.GetModule<IHealthModule>() is { } health)
        {
            return (health.CurrentHealth, health.MaxHealth);
        }

        // Fallen units and those that started in the reserve have no health module.
        return FindData(id) is { } data
            ? ((int)Math.Max(0, data.CurrentHp.Value), (int)IIC.Get<IFormulaLogic>().Calculate(data.StaticData.HpMax, id))
            : (0, 0);
    }

    public int GetUnitRarity(int id) => Find(id)?.Parameters().Rarity ?? 0;

    public int GetHealthSegments(int maxHp) => HealthSegments.Count(_explorer.Player.HpSegments.Values, maxHp);

    public bool IsCriticalHealth(int hp, int maxHp) => _explorer.Player.HpCrit / 100 * maxHp > hp;

    private static AbstractUnit? Find(int id) => IIC.Get<IUnitsControl>().AllUnits.WithId(id);

    private IExplorerUnit? FindData(int id) => _explorer.Units.FirstOrDefault(unit => unit.Id == id);
}
