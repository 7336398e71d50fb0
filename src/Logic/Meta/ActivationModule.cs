using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for entering stages and rooms and for using objects during a run.</summary>
[LogicElement(ElementType.Module)]
public sealed class ActivationModule(
    ImpactController impact, ExplorerAccessor explorer, PlayerAccessor player, UnitsAccessor units, ApplyChangeLogic frames)
{
    public static ActivationModule CreateClient(
        FormulaController formula,
        ImpactController impact,
        ExplorerAccessor explorer,
        ScorersAccessor scorers,
        PlayerAccessor player,
        UnitsAccessor units,
        ApplyChangeLogic frames) => new(impact, explorer, player, units, frames);

    /// <summary>Runs an explorer impact. For a level reward it always uses the player's current level, not the given id.</summary>
    [Command]
    public void Activation(ExplorerImpactType type, int impactId, ExplorerPositionData? position)
    {
        if (type != ExplorerImpactType.StageInit)
        {
            explorer.State.Position = position;
        }

        var script = type switch
        {
            ExplorerImpactType.StageInit => explorer.GetStageImpact(impactId, init: true),
            ExplorerImpactType.StageFinish => null,
            ExplorerImpactType.RoomsInit => explorer.GetRoomImpact(impactId),
            ExplorerImpactType.PlayerLevels => player.GetImpact(player.State.Level),
            _ => throw new InvalidOperationException($"Unknown activationType = {type}"),
        };
        impact.ExecuteImpact(script, impact.Empty, checkCondition: true);
    }

    /// <summary>Uses an object, with a perk if it requires one. The client shows the changes frame by frame.</summary>
    [Command]
    public void ActivationObject(int id, int index, PerkExecuteData? data, ExplorerPositionData? position)
    {
        var activation = explorer.GetActivation(id, index);
        var unit = CheckPerk(activation.Source, data);

        frames.SetMode(ApplyMode.Manual);
        LogicLog.Activate(id, index);
        explorer.State.Position = position;
        impact.ExecuteImpact(activation.Impact, impact.Empty, checkCondition: true);
        if (unit != null)
        {
            SpendCharge(unit, data!.PerkId);
        }

        explorer.State.LastInteractiveId = id;
        frames.BatchCutScene(0);
        frames.SetMode(ApplyMode.Auto);
    }

    [Command]
    public void SetRoom(int roomId) => explorer.State.RoomId = roomId;

    /// <summary>Returns the unit whose perk is used, or null if no perk is needed.</summary>
    private IUnitData? CheckPerk(IActivationSource? source, PerkExecuteData? data)
    {
        var classId = source?.PerkClassId ?? 0;
        if (data == null)
        {
            return classId == 0 ? null : throw new InvalidOperationException($"Can't complete activation without perk. activation perkClassId = {classId}");
        }

        var (unitId, perkId) = (data.UnitId, data.PerkId);
        var perk = units.Static.Perks[perkId];
        if (perk.ClassId != classId)
        {
            throw new InvalidOperationException(
                $"Perk cannot be applied. UnitId = {unitId} perkId = {perkId} perk class id = {perk.ClassId}  activation perkClassId = {classId}");
        }

        if (source is { UnitId: not 0 } && source.UnitId != unitId)
        {
            throw new InvalidOperationException($"Perk cannot be applied. UnitId = {unitId} need unit id = {source.UnitId}");
        }

        var unit = units.GetUnit(unitId).Data;
        var needed = source?.PerkLevel ?? 0;
        if (!unit.PerkStars.TryGetValue(perkId, out var stars) || stars < needed)
        {
            throw new InvalidOperationException(
                $"Not enough stars to use the perk. UnitId = {unitId} perkId = {perkId} perkStars = {stars} activation stars = {needed} ");
        }

        // Note when searching: the first letter of this message is Cyrillic.
        return unit.PerkCharges.TryGetValue(perkId, out var charges) && charges != 0
            ? unit
            : throw new InvalidOperationException($"НNot enough stars to use the perk. UnitId = {unitId} perkId = {perkId}");
    }

    // A negative count means unlimited charges, so don't decrement if the object's script has already spent the last one.
    private static void SpendCharge(IUnitData unit, int perkId)
    {
        if (unit.PerkCharges.TryGetValue(perkId, out var charges) && charges != 0)
        {
            unit.PerkCharges[perkId] = charges - 1;
        }
    }
}
