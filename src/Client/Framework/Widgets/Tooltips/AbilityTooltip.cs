using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Units;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Framework.Widgets;

/// <summary>Explains an ability, with its mana cost and its effects for one unit.</summary>
public sealed class AbilityTooltip : BaseTooltip<AbilityTooltip.Data>
{
    private readonly AbilityStaticView _ability = new();
    private readonly LogicTextComponent? _mana = null;
    private readonly StateTransitionContainer _state = null!;
    private readonly AbilityStatsPanel _stats = null!;
    private readonly UnitClassStaticView _class = new();

    /// <summary>Says which foes take more than the damage shown.</summary>
    private readonly SceneObject _classBonus = null!;

    protected override void Init(Data data)
    {
        var ability = Handler.GetAbility(data.AbilityId);
        var mana = (int)Handler.Calculator.Calculate(ability.Mana);
        _ability.SetData(ability);
        _mana?.SetArgs(mana);
        _stats.SetData(data.UnitId, data.HasJoined ? ability.Actions : null);
        var unit = Handler.UnitStatic.Units.GetValueOrDefault(data.UnitId);
        _classBonus.SetActive(unit != null && ability.Influence.Values.Any(type => type is InfluenceType.Attack or InfluenceType.AttackDistance));
        if (unit != null)
        {
            _class.SetData(Handler.Classes[unit.ClassId]);
        }

        _state.SetState(ability.Params?.Mode == AbilityType.Passive ? "Passive" : mana != 0 ? "ActiveMana" : "ActiveNoMana");
    }

    /// <param name="HasJoined">False for a unit that the player does not own yet; its effects have no values.</param>
    public sealed record Data(int UnitId, int AbilityId, bool HasJoined = true);
}
