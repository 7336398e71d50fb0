using Client.Framework.App;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>
/// Computes the numbers that views show, as the rules would. An upgrade is previewed in the sandbox and rolled back at once, so a
/// preview must not run in the middle of other sandbox work.
/// </summary>
public sealed class CalculateProcessor(IEmulateLogicContext emulate)
{
    public IFormulaLogic StateCalculator { get; set; } = emulate.Logic.GetStateFormula();

    public float Calculate(IFormula? formula) => (float)StateCalculator.Calculate(formula);

    /// <summary>For Unix times, which a float would round to steps of two minutes.</summary>
    public long CalculateTime(IFormula? formula) => (long)StateCalculator.Calculate(formula);

    public float CalculateTarget(IFormula? formula, int unit) => (float)StateCalculator.Calculate(formula, unit);

    /// <summary>The value of a formula for a unit, now or after an upgrade.</summary>
    public float CalculateParam(int unitId, IFormula? formula, (UpgradeType Type, int Value)? upgrade = null) =>
        upgrade == null ? Evaluate(formula, unitId) : Preview(unitId, upgrade, () => Evaluate(formula, unitId));

    /// <summary>The strength, initiative, maximum health or stamina (<see cref="ParamType"/>) of a unit, now or after an upgrade.</summary>
    public float CalculateParam(int unitId, string paramType, (UpgradeType Type, int Value)? upgrade = null) =>
        Preview(unitId, upgrade, () => ReadParam(unitId, paramType));

    /// <summary>The same with an item in an equipment slot.</summary>
    public float CalculateParam(int unitId, string paramType, IEquipment piece) =>
        Preview(unitId, unit => unit.Equipment[piece.Slot] = piece.ItemId, () => ReadParam(unitId, paramType));

    /// <summary>Writes an upgrade into the sandbox. The caller rolls it back.</summary>
    public static void SetEmulateParam(IUnitDataEmulate unit, UpgradeType type, int value)
    {
        switch (type)
        {
            case UpgradeType.AbilityAttackLevel:
                unit.Abilities[AbilityType.BaseAttack] = value;
                break;
            case UpgradeType.AbilitySpecLevel:
                unit.Abilities[AbilityType.UpgradeAttack] = value;
                break;
            case UpgradeType.AbilityUltLevel:
                unit.Abilities[AbilityType.Ultimate] = value;
                break;
            case UpgradeType.UnitLevel:
                unit.Level = value;
                break;
            case UpgradeType.EquipmentRarity:
                unit.EquipmentStars = value;
                unit.Equipment.Clear();
                break;
            case UpgradeType.UnitRarity:
                unit.Stars = value;
                break;
            default:
                ErrorUtility.SendError($"No calculate param = {type}");
                break;
        }
    }

    private float Preview(int unitId, (UpgradeType Type, int Value)? upgrade, Func<float> calculate) =>
        Preview(unitId, upgrade is var (type, value) ? unit => SetEmulateParam(unit, type, value) : null, calculate);

    private float Preview(int unitId, Action<IUnitDataEmulate>? change, Func<float> calculate)
    {
        try
        {
            change?.Invoke(FindUnit(unitId));
            return calculate();
        }
        catch (Exception fault)
        {
            ErrorUtility.SendError(fault);
            return 0;
        }
        finally
        {
            if (change != null)
            {
                emulate.BackState();
            }
        }
    }

    private float ReadParam(int unitId, string paramType)
    {
        var unit = emulate.State.UnitsState.UnitsStatic[unitId];
        return paramType switch
        {
            ParamType.UnitStrength => Evaluate(unit.Strength, unitId),
            ParamType.UnitInitiative => Evaluate(unit.Initiative, unitId),
            ParamType.UnitHpMax => Evaluate(unit.HpMax, unitId),
            ParamType.UnitStamina => unit.Rarities.Values.Where(rarity => rarity.Stars <= FindUnit(unitId).Stars).Sum(rarity => rarity.Stamina),
            _ => throw new ClientException($"No calculate param = {paramType}"),
        };
    }

    private float Evaluate(IFormula? formula, int unitId) => (float)emulate.Logic.Calculate(formula, unitId);

    private IUnitDataEmulate FindUnit(int unitId) =>
        emulate.State.UnitsState.Units.FirstOrDefault(unit => unit.Id == unitId) ?? throw new ClientException($"The player has no unit {unitId}");
}
