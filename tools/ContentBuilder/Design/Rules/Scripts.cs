using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Formula;

namespace ContentBuilder.Design.Rules;

/// <summary>Walks through scripts, into the shared ones too.</summary>
internal static class Scripts
{
    /// <summary>Every impact of the design data, wherever it stands.</summary>
    public static IEnumerable<IImpact> AllImpacts(this IStaticData data)
    {
        var (world, units, shop, settings) = (data.ExplorerStatic, data.UnitsStatic, data.ShopStatic, data.SettingsStatic);
        IEnumerable<IImpact?> roots =
        [
            settings.GameSettings?.Ticker,
            .. settings.Impacts.Values.Select(entry => ((IImpactExecute)entry).Impact),
            .. settings.Windows.Values.Select(window => window.Impact),
            .. settings.Builds.Values.Select(build => build.Impact),
            .. data.PlayerStatic.Levels.Values.Select(level => level.Impact),
            .. data.TasksStatic.Tasks.Values.Select(task => task.Impact),
            .. data.BattleStatic.Buffs.Values.SelectMany(buff => new[] { buff.Impact, buff.ImpactInit, buff.ImpactTakeOff, buff.ImpactDie }),
            .. data.InventoryStatic.Inventories.Values.SelectMany(item => new[] { item.Impact, item.ImpactActivate }),
            .. data.InventoryStatic.GachaItems.Values.Select(gacha => gacha.Impact),
            .. data.InventoryStatic.GachaItems.Values.SelectMany(gacha => gacha.Prices1.Values.Concat(gacha.Prices10.Values)).Select(price => price.Impact),
            .. shop.Goods.Values.Select(good => good.Impact),
            .. units.Units.Values.SelectMany(unit => new[] { unit.ImpactInit, unit.ImpactUpdrade }),
            .. units.UnitLevels.Values.Select(level => level.Impact),
            .. units.Abilities.Values.Select(ability => ability.Impact),
            .. world.Mobs.Values.SelectMany(mob => new[] { mob.Impact, mob.ImpactWin }),
            .. world.Stages.Values.SelectMany(stage => new[] { stage.ImpactInit, stage.ImpactFinish, stage.ImpactAutowin }),
            .. world.Rooms.Values.Select(room => room.Impact),
            .. world.Objects.Values.SelectMany(item => item.Activations.Values).Select(activation => activation.Impact),
            .. data.CutScenesStatic.CutScenes.Values.SelectMany(scene => scene.Frames.Values).Select(frame => (frame.Data as ICutSceneImpact)?.Impact),
        ];
        return roots.SelectMany(data.Impacts);
    }

    /// <summary>The impact and all that it can run.</summary>
    public static IEnumerable<IImpact> Impacts(this IStaticData data, IImpact? root) => Walk(root, impact => impact.TemplateLabel == ImpactType.ImpEmbed
        ? [(data.SettingsStatic.Impacts.GetValueOrDefault(((IImpactEmbed)impact).ImpactId) as IImpactExecute)?.Impact]
        : Inner(impact));

    /// <summary>The formula and all that it can compute, constants too.</summary>
    public static IEnumerable<IFormula> Formulas(this IStaticData data, IFormula? root) => Walk(root, formula => formula.TemplateLabel == FormulaType.FormulaConst
        ? [data.ScorerStatic.Consts.GetValueOrDefault(((IFormulaConst)formula).ConstId)?.Formula]
        : Inner(formula));

    /// <summary>The condition and those inside it.</summary>
    public static IEnumerable<ICondition> Conditions(ICondition? root) => Walk(root, condition =>
    [
        ((IConditionBase)condition).Condition,
        ((IConditionNegation)condition).ConditionNot,
        .. ((IConditionConjunction)condition).RestrictionsAnd.Values,
        .. ((IConditionDisjunction)condition).RestrictionsOr.Values,
    ]);

    /// <summary>Shared scripts may call each other in a cycle, so each record is visited only once.</summary>
    private static IEnumerable<T> Walk<T>(T? root, Func<T, IEnumerable<T?>> findInner)
        where T : class
    {
        var open = new Stack<T?>([root]);
        var met = new HashSet<T>();
        while (open.TryPop(out var record))
        {
            if (record == null || !met.Add(record))
            {
                continue;
            }

            yield return record;
            foreach (var inner in findInner(record))
            {
                open.Push(inner);
            }
        }
    }

    // A view shows the fields of every kind; those of other kinds are empty.
    private static IEnumerable<IImpact?> Inner(IImpact impact) =>
    [
        ((IImpactBase)impact).ImpactType,
        ((IImpactExecute)impact).Impact,
        ((IUnitImpactExecute)impact).ImpactUnit,
        ((IImpactMobAttack)impact).ImpactInit,
        ((IImpactMobAttack)impact).ImpactWin,
        ((IImpactMobAttack)impact).ImpactLose,
        .. ((IImpactMobAttack)impact).Mobs.Values.Select(mob => mob.Impact),
        .. ((IImpactContainer)impact).Impacts.Values,
        .. ((IImpactRandomWeight)impact).Weights.Values.Select(weight => weight.Impact),
    ];

    private static IEnumerable<IFormula?> Inner(IFormula formula) =>
    [
        ((IFormulaBase)formula).Formula,
        ((IFormulaRound)formula).Value,
        ((IFormulaPow)formula).Root,
        ((IFormulaRand)formula).Min,
        ((IFormulaRand)formula).Max,
        ((IFormulaIf)formula).Than,
        ((IFormulaIf)formula).Else,
        .. ((IFormulaDiff)formula).ArgsDiff.Values,
        .. ((IFormulaDiv)formula).ArgsDiv.Values,
        .. ((IFormulaMax)formula).ArgsMax.Values,
        .. ((IFormulaMin)formula).ArgsMin.Values,
        .. ((IFormulaModObjects)formula).ArgsMod.Values,
        .. ((IFormulaMult)formula).ArgsMult.Values,
        .. ((IFormulaSum)formula).ArgsSum.Values,
    ];
}
