/*
 * Keeps the id of the unit whose abilities are shown and turns a chosen target level into upgrade
 * commands. SetData must set that id before UpgradeAbility reads it.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using RiziVuder.Logic;

namespace Client.Screens.Units;

/// <summary>The window model for buying a unit's ability levels.</summary>
public sealed class UnitUpgradeAbilityModel : BaseWindowModel<UnitUpgradeAbilityModel>
{
    private IClientLogicContext _logic = null!;
    private IUnitsModel _unitsModel = null!;

    public int CurrentId { get; private set; }

    [Inject]
    public void Init(IClientLogicContext logic, IUnitsModel units)
    {
        _logic = logic;
        _unitsModel = units;
    }

    public void SetData(int unitId) => CurrentId = unitId;

    /// <summary>Sends one command for each step up to <paramref name="level"/>.</summary>
    public void UpgradeAbility(int abilityId, int level)
    {
        var type = _logic.Static.UnitsStatic.Abilities[abilityId].Params!.Mode;
        // The level is read once, before the first command, so changes during the loop do not
        // alter the count: from level 3 to 5 it sends two commands, and for a target at or below 3
        // none.
        for (var step = _unitsModel.Get(CurrentId).GetAbility(abilityId).Value.Level; step < level; step++)
        {
            _logic.Commands.UnitUpgrateAbility(CurrentId, type);
        }
    }
}
