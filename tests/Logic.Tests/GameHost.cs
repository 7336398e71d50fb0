using Base;
using Logic.Tests.Framework;
using Logic.Tests.State;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Logic.Tests;

/// <summary>Hosts the real context and its sandbox over test content, with a manual clock and a fixed random seed.</summary>
public sealed class GameHost : ICommandStorage, ILogicStorage
{
    private readonly string _content;
    private readonly InternalContext _game;
    private readonly EmulateContext _sandbox;

    public GameHost(string content, string state = "{}")
    {
        _content = content;
        SavedState = state;
        var environment = new HostEnvironment { Clock = Clock, Random = new Random(1) };
        _game = (InternalContext)ClientLogicCreator.Create(
            LogicInitData.Builder.CreateClient(this).SetController(Log).SetEnvironment(environment).Build());
        _sandbox = (EmulateContext)ClientLogicCreator.CreateEmulate(
            LogicInitData.Builder.CreateEmulate(this).SetController(SandboxLog).SetEnvironment(environment).Build());
        _sandbox.RefreshState(_game.State);

        // Discard log entries buffered by an earlier test's sandbox.
        LogicLog.IsClear = false;
        Rules.LogAccessor.State.IsBlock = true;
        Run(() => Rules.LogAccessor.State.IsBlock = false);
    }

    public IClientLogicContext Game => _game;

    public IEmulateLogicContext Sandbox => _sandbox;

    public InternalAccessors Rules => _game.Accessors;

    public InternalAdditionalLogics Logics => _game.Logics;

    public InternalAccessors SandboxRules => _sandbox.Accessors;

    public InternalAdditionalLogics SandboxLogics => _sandbox.Logics;

    public TestLog Log { get; } = new(LogLogicType.Change);

    public TestLog SandboxLog { get; } = new(LogLogicType.Error);

    public StoppedClock Clock { get; } = new();

    /// <summary>Each finished command and its change strings.</summary>
    public List<(CommandData Data, string[] Changes)> Sent { get; } = [];

    public string SavedState { get; private set; }

    /// <summary>Turn this off for tests that don't need the saved state.</summary>
    public bool Saves { get; set; } = true;

    public ILogicStorage Storage => this;

    public long Now => 0;

    /// <summary>Runs a rule inside a command and returns the change strings.</summary>
    public string[] Run(Action rule)
    {
        Game.Logic.BatchAction(rule);
        var journal = (ChangeStorage)((IClientLogicFacade)_game).ChangesApplier;
        var changes = journal.GetChangesDescription();
        journal.ApplyAndClear();
        return changes;
    }

    /// <summary>
    /// Sends a command that must succeed and returns its change strings without the log's timestamps. It runs as a preview first, which
    /// must reach the same state and roll back completely.
    /// </summary>
    public string[] Send(Action<ICommands> command)
    {
        var before = Describe(Sandbox.State);
        SandboxRules.LogAccessor.State.IsBlock = true;
        command(Sandbox.Commands);
        Assert.DoesNotContain(SandboxLog.Lines, line => line.Contains("Ошибка эмуляции", StringComparison.Ordinal));
        var preview = CutLog(Describe(Sandbox.State));
        Sandbox.BackState();
        Assert.Equal(before, Describe(Sandbox.State));

        command(Game.Commands);
        Array.ForEach(Game.Logic.GetCutSceneResults(), frame => frame.Execute());
        PlayFrames();

        var state = Describe(Game.State);
        Assert.Equal(state, Describe(Sandbox.State));
        Assert.Equal(preview, CutLog(state));
        return [.. Sent[^1].Changes.Select(change => change.Replace($"time:{Clock.Now}|params:", "")["root.".Length..])];
    }

    /// <summary>Plays the pending battle frames and returns the phases that had any.</summary>
    public BattleTurnResultType[] PlayFrames()
    {
        var results = Game.Logic.GetCallbacks();
        foreach (var result in results)
        {
            Array.ForEach(result.AbilityResult?.Frames ?? [], frame => frame.Execute());
            Array.ForEach(result.OtherTurnResult?.Frames ?? [], frame => frame.Execute());
        }

        return Array.ConvertAll(results, result => result.Type);
    }

    /// <summary>Sends a command that must be refused before it changes anything, and returns the reason.</summary>
    public string Refuse(Action<ICommands> command)
    {
        var failure = Assert.Throws<InvalidOperationException>(() => command(Game.Commands));
        Assert.Empty(Run(() => { }));
        return failure.Message[(failure.Message.IndexOf(") ", StringComparison.Ordinal) + 2)..];
    }

    public T GetStatic<T>() => Json.Read<T>(_content)!;

    public T GetState<T>() => Json.Read<T>(SavedState)!;

    public T? GetServerState<T>() => default;

    public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState) => SavedState = Json.Write(clientState);

    public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
    {
        Sent.Add((data, stateChanges ?? []));
        if (hasStateChanges && Saves)
        {
            _game.Save();
        }
    }

    public void ChangeServerState()
    {
    }

    public void PreCommand()
    {
    }

    private static string Describe(object state) => RandomPlay.Describe(state, typeof(IStateAreas));

    // The sandbox keeps no log.
    private static string CutLog(string state) =>
        state.Remove(state.IndexOf(nameof(IStateAreas.LogState), StringComparison.Ordinal)) + state[state.IndexOf(nameof(IStateAreas.PlayerState), StringComparison.Ordinal)..];

    public sealed class StoppedClock : TimeProvider
    {
        /// <summary>UTC, in Unix seconds.</summary>
        public long Now { get; set; } = 1700000000;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
