/*
 * Drives the logic context through a GameHost: commands in the real game, commands in a sandbox,
 * and the queries and registrations open to a client. Commands go in through Game or Sandbox, and
 * the tests read the outcome from Sent, SavedState, the states, the logs and thrown exceptions.
 * xUnit creates a new instance of the class for each test, so no test sees another's host. The
 * nested classes supply just enough of a formula, an impact, a listener and a serializer for these
 * calls.
 */
using Base;
using RiziVuder.Client.Internal.State;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

namespace Logic.Tests.Facade;

public class ContextTests
{
    /// <summary>
    /// Stage 7 has to be in this data because the sandbox test changes it.
    /// </summary>
    private readonly GameHost _host = new("""{"stages": {"7": {"id": 7}}}""");

    [Fact]
    public void ACommandIsRecordedSavedAndThenShown()
    {
        var savedWhenShown = "";
        // The saved text is captured inside the view callback, so finding the log entry in it
        // proves that saving came before showing.
        _host.Game.State.LogState.Log.Changes.Subscribe(_ => savedWhenShown = _host.SavedState);

        _host.Game.Commands.SetSession(LogSessionType.CloseGame);

        var (data, changes) = Assert.Single(_host.Sent);
        // CloseGame is passed on as the number 4, both in the arguments and in the change string.
        Assert.Equal(("SetSession", 4), (data.NameCommand, Assert.Single(data.Args)));
        Assert.Equal(["root.log.map.set.0.time:1700000000|params:type:4,template_id:85"], changes);
        Assert.Contains("""{"type":4,"template_id":85}""", savedWhenShown);
    }

    [Fact]
    public void SavedGameCanBeResumed()
    {
        _host.Game.Commands.SetServer(ServerType.Prod);
        var next = new GameHost("{}", _host.SavedState);

        next.Game.Commands.SetServer(ServerType.Prod);

        // The resumed state already holds Prod, so setting it again is sent as a command with an
        // empty list of changes.
        Assert.Empty(Assert.Single(next.Sent).Changes);
        Assert.Equal(ServerType.Prod, next.Rules.SettingsAccessor.State.Server);
    }

    /// <summary>Skipping the save speeds up battles that are only simulated.</summary>
    [Fact]
    public void CommandsWorkWithoutSaving()
    {
        _host.Saves = false;

        _host.Game.Commands.SetServer(ServerType.Prod);

        // The command is still hashed and sent; only the saved text stays at its initial "{}".
        Assert.NotNull(Assert.Single(_host.Sent).Data.StateHash);
        Assert.Equal("{}", _host.SavedState);
    }

    [Fact]
    public void SandboxChangesAccumulateAndRollBackTogether()
    {
        _host.Game.Commands.SetServer(ServerType.Dev);

        _host.Sandbox.Commands.SetServer(ServerType.Release);
        // Changes the stage directly, without a command. The single BackState below has to undo
        // both this and the Release command before it, returning the server to Dev.
        _host.Sandbox.Logic.BatchAction(() => _host.SandboxRules.ExplorerAccessor.GetStage(7).DailyNumber = 3);
        Assert.Equal(3, _host.Sandbox.State.ExplorerState.Stages[7].DailyNumber);
        _host.Sandbox.BackState();

        Assert.Equal(ServerType.Dev, _host.SandboxRules.SettingsAccessor.State.Server);
        // The stage's record is gone altogether, not merely set back to a DailyNumber of 0.
        Assert.Equal(0, _host.Sandbox.State.ExplorerState.Stages.Count);
        Assert.Single(_host.Sent);
    }

    [Fact]
    public void FailedCommandThrowsOnlyInTheRealContext()
    {
        // The same failing call is made in both contexts: the sandbox logs the error and returns,
        // while the real game throws and sends nothing.
        _host.Sandbox.Commands.OpenChest(99);

        Assert.StartsWith("log with error: Ошибка эмуляции", Assert.Single(_host.SandboxLog.Lines));
        Assert.StartsWith("Error command = OpenChest(99)", Assert.Throws<InvalidOperationException>(() => _host.Game.Commands.OpenChest(99)).Message);
        Assert.Empty(_host.Sent);
    }

    [Fact]
    public void ClientCanQueryBetweenCommands()
    {
        var logic = _host.Game.Logic;

        Assert.Equal([null, null, null], logic.GetBattleImpacts());
        Assert.Empty(logic.GetCallbacks());
        Assert.Empty(logic.GetCutSceneResults());
        // Null stands for no condition or no formula: the check passes, the calculation for a unit
        // gives 1 and the state formula gives 0.
        Assert.True(logic.CheckUnit(null, 1));
        Assert.Equal(1, logic.Calculate(null, unit: 1)); // the player doesn't own this unit
        Assert.Equal(0, logic.GetStateFormula().Calculate(null));

        var heard = 0;
        var rating = new Impact();
        // With no listener for ImpRating the impact counts as not executed, hence false. The same
        // call gives true once a listener is registered and false again after it is removed.
        Assert.False(logic.ExecuteImpact(rating, null, checkCondition: true));
        logic.RegisterImpact(new Listener(() => heard++));
        // A second listener for the same type is refused. Had it replaced the first, heard would
        // end at 100 instead of 1.
        Assert.Throws<InvalidOperationException>(() => logic.RegisterImpact(new Listener(() => heard = 100)));
        Assert.True(logic.ExecuteImpact(rating, null, checkCondition: true));
        logic.UnregisterImpact(ImpactType.ImpRating);
        Assert.False(logic.ExecuteImpact(rating, null, checkCondition: true));
        Assert.Equal(1, heard);
    }

    [Fact]
    public void DefaultStateIsSerialized()
    {
        var text = ClientLogicCreator.CreateDefaultState(new Serializer());

        Assert.Equal(Json.Write(new Internal_StateData()), text);
        // Loading the text back shows that a new game can start from it, at level 0.
        Assert.Equal(0, new GameHost("{}", text).Rules.PlayerAccessor.State.Level);
    }

    [Fact]
    public void TheClientCanReplaceAFormula()
    {
        // FortyTwo declares the id FormulaFloat and so answers for formulas of that type, whatever
        // their data.
        _host.Game.Logic.RegisterFormula(new FortyTwo());

        Assert.Equal(42, _host.Game.Logic.GetStateFormula().Calculate(Rules.Script.Formula("#1")));
    }

    /// <summary>
    /// The host has already tied its sandbox to a state, so handing it the real game's state as
    /// well must throw.
    /// </summary>
    [Fact]
    public void ASandboxFollowsOnlyOneState() =>
        Assert.Throws<InvalidOperationException>(() => ((IEmulateLogicFacade)_host.Sandbox).RefreshState(_host.Game.State));

    private sealed class FortyTwo : FormulaCalculator<IFormula>
    {
        public override FormulaType Id => FormulaType.FormulaFloat;

        public override double Calculate(IFormula formulaData) => 42;
    }

    private sealed class Impact : IImpact
    {
        public ImpactType TemplateLabel => ImpactType.ImpRating;

        public ICondition? Condition => null;
    }

    private sealed class Listener(Action hear) : ImpactExecutor<IImpact>
    {
        public override ImpactType Id => ImpactType.ImpRating;

        public override void Execute(IImpact data) => hear();
    }

    /// <summary>
    /// Only writing is supported, so the test of the default state would fail if creating that
    /// state read anything.
    /// </summary>
    private sealed class Serializer : ILogicSerializator
    {
        public string Serialize(object obj) => Json.Write(obj);

        public T Deserialize<T>(string serialize) => throw new NotSupportedException();

        public object Deserialize(string data, Type type) => throw new NotSupportedException();
    }
}
