using System.Diagnostics.CodeAnalysis;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the player's units.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class UnitsAccessor
{
    [Query]
    public IUnitsStatic Static { get; set; } = null!;

    public IUnitsState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IUnit> Units => Static.Units;

    /// <summary>The team, in the order of the roster.</summary>
    [Query]
    public int[] ExplorerUnits =>
        [.. State.Units.Where(unit => unit.Level >= 1 && unit.ExplorerPosition > 0).Select(unit => unit.Id)];

    /// <summary>The roster without saved units that the design data lack. Those stay saved, in case later design data have them again.</summary>
    public IEnumerable<IUnitData> KnownUnits => State.Units.Where(unit => Units.ContainsKey(unit.Id));

    /// <summary>The units that can take a free place in the team during a run, in the order in which they do.</summary>
    public IEnumerable<IUnitData> ReserveUnits => KnownUnits
        .Where(unit => unit is { ExplorerPosition: < 1, CurrentHp: > 0 } && State.LastTeam.ContainsKey(unit.Id))
        .OrderByDescending(unit => unit.ExplorerPosition);

    /// <summary>Frees the team slots of saved units that the design data lack, and of all others that cannot stand there.</summary>
    public void RemoveUnknownUnitsFromTeam()
    {
        foreach (var unit in State.Units.Where(unit => !Units.ContainsKey(unit.Id) || unit is { Level: < 1, ExplorerPosition: > 0 }))
        {
            unit.ExplorerPosition = -1;
            State.LastTeam.Remove(unit.Id);
        }

        foreach (var (unitId, slot) in State.LastTeam.ToArray())
        {
            if (slot > HardCodeIds.TeamSlots || !TryGetUnit(unitId, assist: false, out _))
            {
                State.LastTeam.Remove(unitId);
            }
        }
    }

    public bool IsExplorerUnit(int unitId) => FindUnit(unitId) is { ExplorerPosition: > 0 };

    public bool IsAssist(int unitId) => State.Assist is { Id: > 0 } assist && assist.Id == unitId;

    /// <summary>The assist unit takes precedence over the roster; a shards-only entry does not count as a unit.</summary>
    public (IUnitData Data, IUnit Static) GetUnit(int unitId)
    {
        var data = IsAssist(unitId) ? State.Assist : FindUnit(unitId) is { Level: >= 1 } owned ? owned : null;
        return data == null ? throw new InvalidOperationException($"Unit id {unitId} missing") : (data, Units[unitId]);
    }

    /// <summary>For a shards-only entry, sets the output but returns false.</summary>
    public bool TryGetUnit(int unitId, bool assist, [MaybeNullWhen(false)] out IUnitData data)
    {
        if (assist && IsAssist(unitId))
        {
            data = State.Assist!;
            return true;
        }

        data = FindUnit(unitId);
        return data is { Level: > 0 };
    }

    /// <summary>Returns the unit's roster entry, even if it is shards-only.</summary>
    public IUnitData? FindUnit(int unitId)
    {
        for (var index = 0; index < State.Units.Count; index++)
        {
            if (State.Units[index] is var unit && unit.Id == unitId)
            {
                return unit;
            }
        }

        return null;
    }

    /// <summary>Moves a unit from the reserve into a slot of the team.</summary>
    public void SetUnitSlot(int unitId, int slotId)
    {
        CheckUnitSlot(unitId, slotId);
        var (unit, _) = GetUnit(unitId);
        unit.Reserve = false;
        unit.ExplorerPosition = slotId;
    }

    /// <summary>Throws if <see cref="SetUnitSlot"/> would.</summary>
    public void CheckUnitSlot(int unitId, int slotId)
    {
        var (unit, _) = GetUnit(unitId);
        if (unit.ExplorerPosition > 0)
        {
            throw new InvalidOperationException(
                $"An attempt to expose from the reserve a unit that is already in the team in a slot. unit id = {unitId} new slot = {slotId} exist slot = {unit.ExplorerPosition}");
        }

        if (Array.Find(ExplorerUnits, id => GetUnit(id).Data.ExplorerPosition == slotId) is > 0 and var other)
        {
            throw new InvalidOperationException(
                $"Attempt to put a unit in a slot occupied by a unit. new unit_id = {unitId} slot = {slotId} exist unit_id = {other}");
        }
    }

    /// <summary>Moves a unit of the team to the reserve, dead or alive.</summary>
    public void SetUnitReserve(int unitId, bool isDeath)
    {
        CheckUnitReserve(unitId);
        var (unit, _) = GetUnit(unitId);
        if (isDeath)
        {
            unit.CurrentHp = 0;
        }

        unit.Reserve = true;
        unit.ExplorerPosition = -unitId;
    }

    /// <summary>Throws if <see cref="SetUnitReserve"/> would.</summary>
    public void CheckUnitReserve(int unitId)
    {
        var (unit, _) = GetUnit(unitId);
        if (unit.ExplorerPosition < 1)
        {
            throw new InvalidOperationException(
                $"An attempt to remove a unit already in reserve to the reserve. unit id = {unitId} slotId = {unit.ExplorerPosition}");
        }
    }

    /// <summary>Fills the free slots of the last team with the units that have none.</summary>
    public void UpdateLastTeamSlots()
    {
        var inTeam = State.LastTeam.Where(unit => unit.Value > 0).Select(unit => unit.Key).ToHashSet();
        var free = new Queue<int>(Enumerable.Range(1, HardCodeIds.TeamSlots).Except(State.LastTeam.Select(unit => unit.Value)));
        foreach (var unit in KnownUnits)
        {
            if (free.Count == 0)
            {
                return;
            }

            if (unit is { Stars: >= 1, Level: > 0 } && !inTeam.Contains(unit.Id))
            {
                State.LastTeam[unit.Id] = free.Dequeue();
            }
        }
    }

    /// <summary>Returns the first or second slot of the last team if one is free; never the third.</summary>
    public int? GetFreeSlot() =>
        State.LastTeam.Count >= HardCodeIds.TeamSlots ? null
        : State.LastTeam.All(unit => unit.Value != 1) ? 1
        : State.LastTeam.All(unit => unit.Value != 2) ? 2
        : null;

    /// <summary>Creates a unit without adding it to the roster.</summary>
    public IUnitData CreateUnit(IUnitAdd impact)
    {
        var unit = Factory.CreateUnit(
            impact.Id, impact.Shards, impact.Stars, impact.Exp, impact.Level, impact.EquipmentRarity, impact.FamiliarUnlock);
        unit.ExplorerPosition = impact.SlotExplorer;
        foreach (var (slot, itemId) in impact.Equipment)
        {
            unit.Equipment[slot] = itemId;
        }

        foreach (var (perkId, charges) in impact.PerkCharges)
        {
            unit.PerkCharges[perkId] = charges;
        }

        StartPerks(unit);
        StartAbilities(unit);
        return unit;
    }

    /// <summary>Adds a unit to the roster unless the player already has it. Previously collected shards are kept.</summary>
    public bool AddUnit(IUnitAdd impact)
    {
        var old = FindUnit(impact.Id);
        if (old is { Stars: > 0 })
        {
            return false;
        }

        var unit = CreateUnit(impact);
        if (State.Units.Any(other => other.ExplorerPosition == impact.SlotExplorer))
        {
            unit.ExplorerPosition = -1;
        }

        if (old != null)
        {
            unit.Shards += old.Shards;
            State.Units.Remove(old);
        }

        State.Units.Add(unit);
        return true;
    }

    /// <summary>Adds or removes shards. A locked unit with no shards left is removed from the roster.</summary>
    public void AddUnitShard(int unitId, int shards)
    {
        if (FindUnit(unitId) == null)
        {
            State.Units.Add(Factory.CreateUnit(unitId));
        }

        var unit = FindUnit(unitId)!;
        unit.Shards = Math.Max(0, unit.Shards + shards);
        if (unit is { Stars: 0, Shards: 0 })
        {
            State.Units.Remove(unit);
        }
    }

    /// <summary>Unlocks a unit that has the shards for its first star.</summary>
    public void UpgradeNullRatity(IUnitData data)
    {
        if (data.Stars > 0)
        {
            return;
        }

        var next = RequireNextRarity(data);
        if (data.Shards < next.Shards)
        {
            return;
        }

        StartAbilities(data);
        StartPerks(data);
        data.EquipmentStars = 1;
        data.Stars = next.Stars;
        data.Level = 1;
        data.Shards -= next.Shards;
        LogicLog.UpgradeRarityUnit(data.Id, data.Stars);
    }

    /// <summary>Pays shards for the next star.</summary>
    public void UpgradeRarity(int unitId)
    {
        var (data, unit) = GetUnit(unitId);
        if (unit.Rarities.Count == data.Stars)
        {
            throw new InvalidOperationException($"Maximum rarity level reached. unit_id = {unitId}");
        }

        var next = RequireNextRarity(data);
        if (data.Shards < next.Shards)
        {
            throw new InvalidOperationException(
                $"Not enough shards to level up rarity. unit_id = {unitId} countStards = {data.Shards} neededStards = {next.Shards}");
        }

        data.Stars = next.Stars;
        LogicLog.UpgradeRarityUnit(unitId, data.Stars);
        data.Shards -= next.Shards;
    }

    /// <summary>
    /// Adds experience and returns the resulting level. A unit stops at <paramref name="maxLevel"/>, the player's level, and gains no
    /// experience there.
    /// </summary>
    public int UpgradeUnitLevel(int unitId, int exp, int maxLevel)
    {
        var (data, _) = GetUnit(unitId);
        if (data.Stars < 1)
        {
            return 0;
        }

        var levels = Static.UnitLevels.Values.OrderBy(level => level.Level).ToList();
        if (data.Level == levels.Count)
        {
            return data.Level;
        }

        var total = Math.Min(data.Exp + exp, levels[^1].ExpMin);
        while (data.Level < levels.Count)
        {
            if (data.Level == maxLevel)
            {
                total = 0;
                break;
            }

            if (total < levels[data.Level].ExpMin)
            {
                break;
            }

            data.Level++;
            LogicLog.UpdateUnitLevel(unitId, data.Level, exp);
        }

        data.Exp = total;
        return data.Level;
    }

    public IUnitLevel? GetLevel(int level) => Static.UnitLevels.Values.FirstOrDefault(step => step.Level == level);

    public BattleParamData CalculateMaxHp(IUnitData data, FormulaController formula, FormulaContext context) => new()
    {
        Value = Math.Truncate(formula.Calculate(Units[data.Id].HpMax, context)),
        Equip = CalculateEquipHp(data.Id),
        Base = SumOfStars(data, rarity => rarity.HpMax),
    };

    public BattleParamData CalculateStrength(IUnitData data, FormulaController formula, FormulaContext context) => new()
    {
        Value = Math.Truncate(formula.Calculate(Units[data.Id].Strength, context)),
        Equip = CalculateEquipStrength(data.Id),
        Base = SumOfStars(data, rarity => rarity.Strength),
    };

    public BattleParamData CalculateInitiative(IUnitData data, FormulaController formula, FormulaContext context) => new()
    {
        Value = Math.Truncate(formula.Calculate(Units[data.Id].Initiative, context)),
        Equip = CalculateEquipInit(data.Id),
        Base = SumOfStars(data, rarity => rarity.Initiative),
    };

    public float CalculateEquipHp(int unitId) => SumOfEquipment(unitId, rarity => rarity.HpMax, piece => piece.HpMax);

    public float CalculateEquipStrength(int unitId) => SumOfEquipment(unitId, rarity => rarity.Strength, piece => piece.Strength);

    public float CalculateEquipInit(int unitId) => SumOfEquipment(unitId, rarity => rarity.Initiative, piece => piece.Initiative);

    /// <summary>Only the unit's current step counts, not the lower ones.</summary>
    public int SumOfStars(IUnitData data, Func<IRarity, int> stat) => SumOfStep(Units[data.Id].Rarities, data.Stars, stat);

    /// <summary>Compares only the number of pieces, not which ones they are.</summary>
    public bool IsFullEquipment(int unitId)
    {
        var (data, unit) = GetUnit(unitId);
        return unit.Equipment.Values.Count(piece => piece.Stars == data.EquipmentStars) == data.Equipment.Count;
    }

    /// <summary>Returns the prices of an ability's next level.</summary>
    [Query]
    public IPrice[] GetAbilityPrices(int countLevel, AbilityType type)
    {
        var level = Static.AbilityLevels.Values.FirstOrDefault(level => level.Level == countLevel)
            ?? throw new InvalidOperationException($"There is no data for the selected skill level. levelId = {countLevel}");
        var prices = type switch
        {
            AbilityType.Ultimate => level.UltAttackPrice,
            AbilityType.UpgradeAttack => level.UpgradeAttackPrice,
            AbilityType.BaseAttack => level.BaseAttackPrice,
            _ => throw new ArgumentOutOfRangeException(type.ToString()),
        };
        return [.. prices.Values];
    }

    [Query]
    public IRarity? GetNextRarity(int unitId, int countStars)
    {
        var next = Units[unitId].Rarities.Values.OrderBy(rarity => rarity.Stars).FirstOrDefault(rarity => rarity.Stars > countStars);
        if (next == null)
        {
            Logger.Error($" Unit id = {unitId} no rarity for stars = {countStars}", this);
        }

        return next;
    }

    [Query]
    public int CalculateMaxStamina(int unitId)
    {
        var (data, unit) = GetUnit(unitId);
        return unit.Rarities.Values.Where(rarity => rarity.Stars <= data.Stars).Sum(rarity => rarity.Stamina);
    }

    /// <summary>Returns -1 for unlimited charges.</summary>
    [Query]
    public int CalculatePerkCharges(int unitId, int perkId)
    {
        var (data, _) = GetUnit(unitId);
        var perk = Static.Perks[perkId];
        return perk.OnlyActive ? -1 : perk.Rarities.Values.Where(rarity => rarity.Stars <= data.PerkStars[perkId]).Sum(rarity => rarity.Charges);
    }

    private IRarity RequireNextRarity(IUnitData data) =>
        GetNextRarity(data.Id, data.Stars) ?? throw new InvalidOperationException($"Unit {data.Id} has no step above {data.Stars} stars");

    private void StartPerks(IUnitData unit)
    {
        foreach (var (id, perk) in Static.Perks)
        {
            if (perk.UnitId == unit.Id)
            {
                unit.PerkStars[id] = 1;
            }
        }
    }

    private static void StartAbilities(IUnitData unit)
    {
        unit.Abilities[AbilityType.BaseAttack] = 1;
        unit.Abilities[AbilityType.UpgradeAttack] = 1;
        unit.Abilities[AbilityType.Ultimate] = 1;
        unit.Abilities[AbilityType.Passive] = 1;
    }

    private float SumOfEquipment(int unitId, Func<IRarity, int> rarityStat, Func<IEquipment, int> pieceStat)
    {
        var (data, unit) = GetUnit(unitId);
        return SumOfStep(unit.EquipmentRarities, data.EquipmentStars, rarityStat)
            + unit.Equipment.Values
                .Where(piece => piece.Stars == data.EquipmentStars && data.Equipment.TryGetValue(piece.Slot, out var itemId) && itemId != 0)
                .Sum(pieceStat);
    }

    private static int SumOfStep(IReadOnlyDictionary<int, IRarity> steps, int stars, Func<IRarity, int> stat)
    {
        var sum = 0;
        foreach (var step in steps.InContentOrder())
        {
            sum += step.Stars == stars ? stat(step) : 0;
        }

        return sum;
    }
}
