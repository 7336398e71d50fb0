/*
 * Keeps one ability's badge in step with two observable numbers, the ability's level and the
 * unit's level. The constructor sets the badge once and then subscribes to both; a later change
 * that leaves the ability raisable also marks the unit through UnitBadges.Availability. A passive
 * ability gets neither badge nor subscription.
 */
using Base;
using Client.Framework.Widgets;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Models;

/// <summary>Lights the badge of an active ability while its level is below the unit's.</summary>
public sealed class UnitAbilityModel : IDisposable
{
    private readonly DisposableList _subscriptions = [];

    public UnitAbilityModel(ModelHelper helper, IUnitsStateClient state, IUnitDataClient data, int abilityId)
    {
        var type = state.StaticStatic.Abilities[abilityId].Params!.Mode;
        if (type == AbilityType.Passive)
        {
            return;
        }

        var level = data.GetAbilitiesProperty(type);
        Refresh(isChange: false);
        _subscriptions.Add(data.Level.SubscribeToChanges(_ => Refresh(isChange: true)));
        _subscriptions.Add(level.SubscribeToChanges(_ => Refresh(isChange: true)));

        void Refresh(bool isChange)
        {
            // A null level fails both comparisons. Level 3 on a unit of level 5 lights the badge;
            // level 5 puts it out.
            var canRaise = level.Value > 0 && level.Value < data.Level.Value;
            helper.SetBadge(canRaise, CounterNodeId.Unit, data.Id, CounterNodeId.Ability, abilityId);
            if (canRaise && isChange)
            {
                helper.Service.SetObjectId(UnitBadges.Availability(data.Id));
            }
        }
    }

    public void Dispose() => _subscriptions.Dispose();
}
