/*
 * Answers what the ability buttons need to know about the acting unit and passes view changes on
 * to a presenter. Update takes over the unit whose turn it is, and the ability queries then read
 * that remembered unit. Until the first Update during a unit's turn there is no unit, and the
 * queries report no ability and a mana of 0. The selected ability is not stored here but read from
 * the battle controller.
 */
using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using RiziVuder.Data;
using StateType = Client.Hud.AbilitiesPresenter.StateType;

namespace Client.Hud;

/// <summary>The three ability buttons of the unit whose turn it is.</summary>
public interface IAbilitiesModel
{
    void ChangeVisible(bool show);

    void ChangeState(bool enable);

    void Update();

    void ChangeAbility(AbilityType type);

    void AbilityInfoWindow(AbilityType type, Vector2 position);

    /// <summary>Returns the name of the ability's icon, or null when the unit has no such ability.</summary>
    string? GetAbility(AbilityType type);

    (bool exists, bool available) GetAbilityAvailable(AbilityType type);

    /// <summary>A cost is negative, a gain positive.</summary>
    int GetAbilityMana(AbilityType type);

    float GetLongTouchTime();

    AbilityType GetCurrentAbility();
}

public sealed class AbilitiesModel : IAbilitiesModel
{
    private readonly IBattleController _battleController = IIC.Get<IBattleController>();
    private readonly IAbilitiesPresenter _presenter;
    private AbstractUnit? _currentUnit;

    /// <summary>
    /// The presenter receives this model during construction: the battle controller is already set
    /// by its field initialiser, but there is no current unit yet.
    /// </summary>
    public AbilitiesModel(UIData.AbiltiesData uiData) => _presenter = new AbilitiesPresenter(this, uiData);

    public void ChangeVisible(bool show) => _presenter.UpdateView(show ? StateType.Show : StateType.Hide);

    public void ChangeState(bool enable) => _presenter.UpdateView(StateType.Enable, enable);

    public void Update()
    {
        if (_battleController.CurrentTurn.isUnit)
        {
            // Set before the view update, so that queries made during it see the new unit. When
            // the turn is not a unit's, the previous unit stays remembered.
            _currentUnit = FieldMembers.ActingUnit;
            _presenter.UpdateView(StateType.Update);
        }
    }

    public void ChangeAbility(AbilityType type) => _battleController.ChangeAbilityType(type);

    public void AbilityInfoWindow(AbilityType type, Vector2 position) => _currentUnit?.ShowAbility(type, position, AbilityShowType.Bottom);

    /// <summary>
    /// Null both without a current unit and when the unit has no ability of this type; the other
    /// queries build on this.
    /// </summary>
    public IAblilityBattleData? GetAbilityBattleData(AbilityType type) => _currentUnit?.FindAbility(type);

    public string? GetAbility(AbilityType type) => GetAbilityBattleData(type)?.Ability.OrvanId;

    public (bool exists, bool available) GetAbilityAvailable(AbilityType type)
    {
        if (GetAbilityBattleData(type) == null || type is AbilityType.None or AbilityType.Passive)
        {
            return (false, false);
        }

        // A base attack skips the mana check, and so its log entry too.
        var isAffordable = type == AbilityType.BaseAttack || HasManaFor(type);
        // An ability that can't be paid for, or any ability while the turn is in progress, still
        // exists but is not available: (true, false).
        return (true, isAffordable && !_battleController.CurrentTurn.inProgress);
    }

    /// <summary>
    /// Data can only be found through a current unit, so the unit is not null in the first branch.
    /// </summary>
    public int GetAbilityMana(AbilityType type) => GetAbilityBattleData(type) is { } data ? _currentUnit!.Calculate(data.Ability.Mana) : 0;

    public float GetLongTouchTime() => IIC.Get<IExplorerData>().Game.LongTouchTime;

    public AbilityType GetCurrentAbility() => _battleController.SelectedAbility;

    /// <summary>
    /// Called only after GetAbilityAvailable has found the ability's data, so the unit is not null
    /// here.
    /// </summary>
    private bool HasManaFor(AbilityType type)
    {
        // A cost is negative, so the sign is dropped for comparing: -30 needs 30 mana, and exactly
        // 30 is enough while 29 is not.
        var need = Math.Abs(GetAbilityMana(type));
        LogUtility.Info($"GetAbilityAvailable [unit = {_currentUnit!.Parameters().Id}, Ability = {type}, NeedMana = {need}]", LogSystemType.Abilities);
        return IIC.Get<IExplorerData>().Mana.Value >= need;
    }
}
