/*
 * Joins an ability's definition with its use counters and gives battle code one read-only view of
 * both for a single unit.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <inheritdoc cref="IAblilityBattleData"/>
public sealed class AbilityBattleData(int unitId, IAbilityBattleDataClient data, IAbility ability, ILogicAPI logic) : IAblilityBattleData
{
    /// <summary>How often the owner has used the ability.</summary>
    public IAbilityBattleDataClient Counters => data;

    public IAbility Ability => ability;

    /// <summary>
    /// The conditions are checked for the owner on each read, so the list can differ between reads,
    /// while Influence is copied once.
    /// </summary>
    public List<IAbilityAction> Actions => [.. ability.Actions.Values.Where(action => logic.CheckUnit(action.Condition, unitId))];

    public int Id => ability.Id;

    public AbilityType Mode => ability.Params?.Mode ?? AbilityType.None;

    public string? AnimationId => ability.OrvanId;

    public TargetActivationType Target => ability.Activation?.Target ?? TargetActivationType.None;

    public IReadOnlyList<InfluenceType> Influence { get; } = [.. ability.Influence.Values];
}
