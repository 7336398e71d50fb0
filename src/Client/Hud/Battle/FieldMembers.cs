using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Hud;

/// <summary>Finds the characters on the field by the ids of the initiative queue.</summary>
internal static class FieldMembers
{
    /// <summary>The unit whose turn it is, or null on a mob's turn.</summary>
    public static AbstractUnit? ActingUnit => FindUnit(IIC.Get<IBattleController>().Initiative.Current.id);

    public static AbstractPersonage? Find(int id, bool isUnit) =>
        isUnit ? FindUnit(id) : IIC.Get<IEnemyControl>().CurrentTeam.WithId(id);

    public static IParametersModule Parameters(this AbstractPersonage personage) => personage.RequireModule<IParametersModule>();

    public static IAblilityBattleData? FindAbility(this AbstractUnit unit, AbilityType type) => unit.GetModule<IAbilityModule>()?.GetAbility(type);

    /// <summary>Evaluates a formula for the unit and truncates it, as the rules and the windows do.</summary>
    public static int Calculate(this AbstractUnit unit, IFormula? formula) =>
        (int)IIC.Get<IFormulaLogic>().Calculate(formula, unit.Parameters().Id);

    /// <summary>Opens the popup of an ability, if the unit has one of that type.</summary>
    public static void ShowAbility(this AbstractUnit unit, AbilityType type, Vector2 position, AbilityShowType showType)
    {
        if (unit.FindAbility(type) is { } ability)
        {
            IIC.Get<IUXCommands>().ShowAbility(unit.Parameters().Id, ability.Ability.Id, new Vector3(position, 0), showType, null);
        }
    }

    private static AbstractUnit? FindUnit(int id) => IIC.Get<IUnitsControl>().CurrentTeam.WithId(id);
}
