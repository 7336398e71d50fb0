/*
 * Gives tests of the command machinery a client runner, a preview runner, change storages and
 * logs, with no game content behind them. An action run through Commands ends in SaveCommand,
 * which keeps the result in Saved and then calls the Saving hook; a failing command goes to the
 * log's Exeption and surfaces in the test as an exception. The host hands itself to the client
 * side while it is still being constructed, so creation order matters.
 */
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Logic.Tests.Framework;

/// <summary>Records what a context logs. Like the game's controller, it throws its own exception for a failed command.</summary>
public sealed class TestLog(LogLogicType level) : ILogController
{
    public LogLogicType LogType => level;

    /// <summary>Every logged line, tagged with the method that received it.</summary>
    public List<string> Lines { get; } = [];

    public void Log(string message, bool hasError) => Lines.Add((hasError ? "log with error: " : "log: ") + message);

    public void LogChanges(string[] mes) => Lines.Add("changes: " + string.Join(' ', mes));

    /// <summary>
    /// The reason follows the closing parenthesis, as in "Error command = Test() reason".
    /// GameHost.Refuse cuts the message at that point, so the two must change together.
    /// </summary>
    public void Exeption(Exception exception, string nameCommand, object[] args) =>
        throw new InvalidOperationException($"Error command = {nameCommand}({string.Join(',', args)}) {exception.Message}");

    public void LogImmediately(string message, LogLogicType type) => Lines.Add($"{type}: {message}");
}

/// <summary>A host with one real context and, for previews, one sandbox.</summary>
public sealed class TestHost : ICommandStorage
{
    /// <summary>
    /// Property initializers run before this body, so both logs already exist here. Changes must be
    /// created before Commands, which receives it.
    /// </summary>
    public TestHost()
    {
        Changes = new(new LogicData(isServer: false, isEmulate: false), this);
        SandboxChanges = new(new LogicData(isServer: false, isEmulate: true), null);
        Commands = new(Changes, LogicInitData.Builder.CreateClient(this).SetController(Log).Build());
        Sandbox = new(LogicInitData.Builder.CreateEmulate(null!).SetController(SandboxLog).Build());
    }

    public TestLog Log { get; } = new(LogLogicType.Change);

    public TestLog SandboxLog { get; } = new(LogLogicType.Error);

    public ChangeStorage Changes { get; }

    public ChangeStorage SandboxChanges { get; }

    public RealCommands Commands { get; }

    public SandboxCommands Sandbox { get; }

    /// <summary>Each finished command and its space-separated change strings.</summary>
    public List<(CommandData Data, string? Changes)> Saved { get; } = [];

    /// <summary>Runs while a command is being stored.</summary>
    public Action? Saving { get; set; }

    public int ServerRefreshes { get; private set; }

    public ILogicStorage Storage => null!;

    public long Now => 1700000000;

    public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
    {
        // The flag must agree with the array: null means no state changes, while an empty array
        // still counts as having them.
        Assert.Equal(stateChanges != null, hasStateChanges);
        Saved.Add((data, stateChanges == null ? null : string.Join(' ', stateChanges)));
        // Called after the entry is added, so the hook already finds its own command at the end of
        // Saved.
        Saving?.Invoke();
    }

    public void ChangeServerState() => ServerRefreshes++;

    public void PreCommand()
    {
    }

    public sealed class RealCommands(ChangeStorage changes, LogicInitData data) : BaseClientCommands(changes, data)
    {
        public void Run(Action command) => Run("Test", command);

        public new void Run(string name, Action command, params object[] args) => base.Run(name, command, args);
    }

    public sealed class SandboxCommands(LogicInitData data) : BaseEmulateCommands(data)
    {
        public new void Run(Action command) => base.Run(command);
    }
}
