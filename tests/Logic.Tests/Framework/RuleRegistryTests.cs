/*
 * Exercises the registries that find a condition checker, formula calculator or impact executor by
 * the kind in a record's TemplateLabel and pass it the record and a context. The tests register
 * small lambda-backed handlers, evaluate records, then compare return values, the order of entries
 * in _run, or the log text drawn by Trace(). The constructor installs the log handler and
 * initialises the impact controller first; Dispose removes the handler because the static Logger
 * outlives the test instance.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Logic.Tests.Framework;

public sealed class RuleRegistryTests : IDisposable
{
    /// <summary>
    /// Not readonly because the tracing test swaps in a log of another level. Trace() reads this
    /// field, so it and Logger's handler must be changed together.
    /// </summary>
    private TestLog _log = new(LogLogicType.Change);
    private readonly ConditionController _conditions = new();
    private readonly FormulaController _formulas = new();
    private readonly ImpactController _impacts = new(new LogicData(isServer: false, isEmulate: false));
    private readonly List<string> _run = [];

    public RuleRegistryTests()
    {
        Logger.SetHandler(_log);
        _impacts.Init(_conditions, () => _run.Add("closed"));
    }

    public void Dispose() => Logger.SetHandler(null);

    [Fact]
    public void NestedEvaluationsAreTraced()
    {
        _log = new(LogLogicType.Trace);
        Logger.SetHandler(_log);
        // The check on None below arrives at this checker, which hands the same context on to
        // CondFormula. The outer check leaves no lines of its own in the expected trace.
        _conditions.RegisterCondition(new Checker(ConditionType.Conditions, (_, context) => _conditions.Check(new Condition(ConditionType.CondFormula), context)));
        _conditions.RegisterCondition(new Checker(ConditionType.CondFormula, (_, context) =>
            _formulas.Calculate(new Formula(FormulaType.FormulaFloat), FormulaContext.Create(context)) > 2));
        // Both calculators share one Id, so the second replaces the first: with TargetId 2 it
        // gives 2.5, which passes > 2, whereas the first would give 0 and fail.
        _formulas.RegisterCalculator(new Calculator(_ => 0));
        _formulas.RegisterCalculator(new Calculator(context => context!.TargetData!.TargetId + 0.5));

        Assert.True(_conditions.Check(new Condition(ConditionType.None), new ConditionContext { TargetData = new(2) }));

        Assert.Equal(
            """
            = start check condition id = CondFormula
            == start calculate formula id = FormulaFloat
            == finish calculate formula id = FormulaFloat value = 2.5
            = finish check condition id = CondFormula result = True

            """,
            Trace());
    }

    [Fact]
    public void NullRecordsAndUnknownKindsReturnDefaults()
    {
        // A missing record counts as passed, or as 0 for a formula, and logs nothing.
        Assert.True(_conditions.Check(null, null));
        Assert.Equal(0, _formulas.Calculate(null, null));
        Assert.True(_impacts.ExecuteImpact(null, null, true));
        Assert.Equal("", Trace());

        // An unregistered kind logs an error and falls back to true for a condition, 1 for a
        // formula (not the 0 of a null record) and false for an impact.
        Assert.True(_conditions.Check(new Condition((ConditionType)1000), null));
        Assert.Equal(1, _formulas.Calculate(new Formula(FormulaType.FormulaPow), null));
        Assert.False(_impacts.ExecuteImpact(new Impact(ImpactType.ImpMoveTeam), null, true));
        Assert.Equal(
            """
             !!!!!!!!!ERROR!!!      message: no register condition checker type = 1000 object type = ConditionController
             !!!!!!!!!ERROR!!!      message: no register formula calculator type = FormulaPow object type = FormulaController
             !!!!!!!!!ERROR!!!      message: no register impact executor type = ImpMoveTeam object type = ImpactController

            """,
            Trace());

        // With isEmulate set, the missing executor still returns false but logs no error.
        Assert.False(new ImpactController(new LogicData(false, isEmulate: true)).ExecuteImpact(new Impact(ImpactType.ImpMoveTeam), null, true));
        Assert.Equal("", Trace());
    }

    [Fact]
    public void AKindKeepsItsFirstExecutorAndItsLastCalculator()
    {
        _conditions.RegisterCondition(new Checker(ConditionType.CondFormula, (_, _) => false));
        // The duplicate throws and leaves the first checker in place, hence the false on the next
        // check; a calculator would be replaced instead.
        Assert.ThrowsAny<ArgumentException>(() => _conditions.RegisterCondition(new Checker(ConditionType.CondFormula, (_, _) => true)));
        Assert.False(_conditions.Check(new Condition(ConditionType.CondFormula), null));

        _conditions.UnregisterCondition((int)ConditionType.CondFormula);
        // Removing an absent kind does nothing; the check then gets the default true of an
        // unregistered kind.
        _conditions.UnregisterCondition((int)ConditionType.CondFormula);
        Assert.True(_conditions.Check(new Condition(ConditionType.CondFormula), null));
    }

    [Fact]
    public void PostExecuteActionRunsAfterTheOutermostImpactEvenOnFailure()
    {
        // The nested calls go through the same controller, yet "closed" must appear once, after
        // both "4 shaken" entries.
        _impacts.RegisterImpact(new Executor(ImpactType.Impacts, context =>
        {
            _impacts.ExecuteImpact(new Impact(ImpactType.ImpShake), context, true);
            _impacts.ExecuteImpact(new Impact(ImpactType.ImpShake), context, true);
        }));
        _impacts.RegisterImpact(new Executor(ImpactType.ImpShake, context => _run.Add($"{context!.TargetData!.OwnerId} shaken")));
        _impacts.RegisterImpact(new Executor(ImpactType.ImpBuff, _ => throw new ArgumentException("buff")));
        _conditions.RegisterCondition(new Checker(ConditionType.CondFormula, (_, _) => false));

        // The callback runs although the executor throws, and the nesting must unwind too, or the
        // next impact would not count as outermost and end with "closed".
        Assert.Throws<ArgumentException>(() => _impacts.ExecuteContextImpact(new Impact(ImpactType.ImpBuff), 4, true));
        Assert.True(_impacts.ExecuteContextImpact(new Impact(ImpactType.Impacts), 4, true));
        Assert.Equal(["closed", "4 shaken", "4 shaken", "closed"], _run);

        _run.Clear();
        var gated = new Impact(ImpactType.ImpShake, new Condition(ConditionType.CondFormula));
        // A failed gate skips the executor and returns false, but the callback still runs. With
        // checkCondition false the gate is ignored, which adds "4 shaken" and a second "closed".
        Assert.False(_impacts.ExecuteContextImpact(gated, 4, checkCondition: true));
        Assert.True(_impacts.ExecuteContextImpact(gated, 4, checkCondition: false));
        Assert.Equal(["closed", "4 shaken", "closed"], _run);
    }

    [Theory]
    [InlineData(OperatorType.More, false, false, true)]
    [InlineData(OperatorType.Less, true, false, false)]
    [InlineData(OperatorType.Equal, false, true, false)]
    [InlineData(OperatorType.MoreEqual, false, true, true)]
    [InlineData(OperatorType.LessEqual, true, true, false)]
    public void OperatorsCompareValues(OperatorType type, bool below, bool same, bool above)
    {
        Assert.Equal((below, same, above), (LogicUtility.Check(type, 1, 2), LogicUtility.Check(type, 2, 2), LogicUtility.Check(type, 3, 2)));
        // NaN satisfies none of the five operators, Equal included.
        Assert.False(LogicUtility.Check(type, double.NaN, 2));
        Assert.Throws<ArgumentOutOfRangeException>(() => LogicUtility.Check(OperatorType.None, 1, 2));
    }

    [Fact]
    public void TargetContextKeepsItsOwner()
    {
        var context = new ImpactContext { TargetData = new(ownerId: 5, targetId: 7) };
        // A trigger is turned round: its target 7 becomes the owner and its owner 5 becomes the
        // target.
        var answer = new ContextTargetData(new TriggerUnitData { OwnerId = 5, TargetId = 7 });

        // The explicit target 8 takes owner 5 from the context; when the context has no
        // TargetData, the target becomes its own owner.
        Assert.Equal((8, 5), (new ContextTargetData(8, context).TargetId, new ContextTargetData(8, context).OwnerId));
        Assert.Equal(8, new ContextTargetData(8, new ImpactContext()).OwnerId);
        Assert.Equal((5, 7), (answer.TargetId, answer.OwnerId));
    }

    /// <summary>
    /// Returns the pending log text: Lines is emptied first, WriteLog delivers the buffer, and
    /// Clear leaves nothing for the next call. Stripping the prefix from "log with error:  !!!"
    /// leaves one space, which the expected error lines keep.
    /// </summary>
    private string Trace()
    {
        _log.Lines.Clear();
        Logger.WriteLog();
        Logger.Clear();
        return string.Concat(_log.Lines).Replace("log with error: ", "").Replace("log: ", "");
    }

    private sealed record Condition(ConditionType TemplateLabel) : ICondition;

    private sealed record Formula(FormulaType TemplateLabel) : IFormula;

    private sealed record Impact(ImpactType TemplateLabel, ICondition? Condition = null) : IImpact;

    private sealed class Checker(ConditionType id, Func<Condition, IConditionContext?, bool> check) : ConditionContextChecker<Condition, IConditionContext>
    {
        public override ConditionType Id => id;

        public override bool Check(Condition data, IConditionContext? context) => check(data, context);
    }

    private sealed class Calculator(Func<IFormulaUnitContext?, double> calculate) : FormulaContextCalculator<Formula, IFormulaUnitContext>
    {
        public override FormulaType Id => FormulaType.FormulaFloat;

        public override double Calculate(Formula formulaData, IFormulaUnitContext? context) => calculate(context);
    }

    private sealed class Executor(ImpactType id, Action<ImpactContext?> execute) : ImpactContextExecutor<Impact, ImpactContext>
    {
        public override ImpactType Id => id;

        public override void Execute(Impact data, ImpactContext? context) => execute(context);
    }
}
