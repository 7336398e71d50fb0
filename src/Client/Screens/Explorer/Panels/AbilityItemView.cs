using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Units;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>One ability of a unit or mob: its texts, mana, level and effects.</summary>
public sealed class AbilityItemView : BaseElement
{
    private const float NoMana = 0.1f;

    private readonly AbilityStaticView _staticView = new();
    private readonly LogicTextComponent? _level = null;
    private readonly LogicTextComponent? _mana = null;
    private readonly AbilityStatsPanel? _stats = null;
    private readonly ViewInitNotification? _counter = null;
    private readonly StateTransitionContainer? _state = null;

    /// <summary>Explains the ability of a unit.</summary>
    private readonly ButtonTooltipCreator? _button = null;

    public enum State
    {
        Enable = 0,
        Disable = 1,
    }

    public IAbility Static { get; private set; } = null!;

    /// <param name="target">The unit or mob for which the mana formula is evaluated.</param>
    public void SetData(int abilityId, int target)
    {
        Static = Handler.UnitStatic.Abilities[abilityId];
        // The hub shows no mana, and the logic cannot evaluate a formula for a unit that has not joined.
        var mana = _mana == null ? 0 : Handler.Calculator.CalculateTarget(Static.Mana, target);
        _mana?.Object.Parent!.SetActive(Math.Abs(mana) > NoMana);
        _mana?.SetArgs(mana);
        _staticView.SetData(Static);
        _state?.SetState(Static.Params?.Mode == AbilityType.Passive ? "Passive" : "Active");
    }

    public void SetMobData(int mobId, int abilityId)
    {
        SetData(abilityId, mobId);
        _stats?.SetData(mobId, Static.Actions);
    }

    public void SetUnitData(int unitId, int abilityId)
    {
        SetData(abilityId, unitId);
        var unit = Handler.UnitsModel.Get(unitId);
        var isLocked = unit.Data?.Stars.Value == 0 || !Handler.Logic.CheckUnit(Static.Visibility, unit.Unit.Id);
        _state?.SetState(isLocked ? State.Disable : State.Enable);
        if (unit.Data != null)
        {
            _level?.SetArgs(unit.Data.Abilities.GetValueOrDefault(Static.Params?.Mode ?? AbilityType.None));
        }

        _counter?.Init(nameof(CounterNodeId.Unit), $"{unitId}", nameof(CounterNodeId.Ability), $"{abilityId}");
        _stats?.SetData(unitId, Static.Actions);
        _button?.SetData<AbilityTooltip, AbilityTooltip.Data>(new(unitId, abilityId, HasJoined: unit.Data?.Stars.Value > 0));
    }
}
