using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Units;
using RiziVuder.Data;

namespace Client.Framework.Widgets;

/// <summary>Explains an ability, with its mana cost and its effects for one unit.</summary>
public sealed class AbilityTooltip : BaseTooltip<AbilityTooltip.Data>
{
    private readonly AbilityStaticView _ability = new();
    private readonly LogicTextComponent? _mana = null;
    private readonly StateTransitionContainer _state = null!;
    private readonly AbilityStatsPanel _stats = null!;

    protected override void Init(Data data)
    {
        var ability = Handler.GetAbility(data.AbilityId);
        var mana = (int)Handler.Calculator.Calculate(ability.Mana);
        _ability.SetData(ability);
        _mana?.SetArgs(mana);
        _stats.SetData(data.UnitId, data.HasJoined ? ability.Actions : null);
        _state.SetState(ability.Params?.Mode == AbilityType.Passive ? "Passive" : mana != 0 ? "ActiveMana" : "ActiveNoMana");
    }

    /// <param name="HasJoined">False for a unit that the player does not own yet; its effects have no values.</param>
    public sealed record Data(int UnitId, int AbilityId, bool HasJoined = true);
}
