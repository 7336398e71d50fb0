using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The options and services that a host passes to one logic context.</summary>
public sealed class LogicInitData
{
    /// <summary>Whether the context's factory loads the design data immediately.</summary>
    public bool IsInitStatic = true;

    /// <summary>Whether the context's factory loads the state immediately.</summary>
    public bool IsInitState = true;

    private LogicInitData(ILogicStorage? storage, ICommandStorage? commandStorage)
    {
        Storage = storage;
        CommandStorage = commandStorage;
    }

    public ILogController LogController { get; private set; } = new DefaultLogController();

    /// <summary>The design data are loaded in their variant form, for A/B tests.</summary>
    public bool IsVariants { get; private set; }

    /// <summary>The A/B tests whose variants apply, the most important first.</summary>
    public IReadOnlyList<string> ActiveTests { get; private set; } = [];

    public ILogicStorage? Storage { get; }

    /// <summary>Null in the sandbox, which stores nothing, and on a server, which replays commands.</summary>
    public ICommandStorage? CommandStorage { get; }

    public HostEnvironment Environment { get; private set; } = new();

    public sealed class Builder
    {
        private readonly LogicInitData _data;

        private Builder(ILogicStorage? storage, ICommandStorage? commandStorage) => _data = new(storage, commandStorage);

        public static Builder CreateClient(ICommandStorage? command) => new(command?.Storage, command);

        public static Builder CreateEmulate(ILogicStorage storage) => new(storage, null);

        public static Builder CreateServer(ILogicStorage serializator) =>
            serializator == null ? throw new ArgumentException("Wrong build data! Serializator == null") : new(serializator, null);

        public Builder SetController(ILogController controller)
        {
            _data.LogController = controller;
            return this;
        }

        public Builder SetEnvironment(HostEnvironment environment)
        {
            _data.Environment = environment;
            return this;
        }

        public Builder SetInitState(bool value)
        {
            _data.IsInitState = value;
            return this;
        }

        public Builder SetInitStatic(bool value)
        {
            _data.IsInitStatic = value;
            return this;
        }

        public Builder SetVariantsStatic(bool value)
        {
            _data.IsVariants = value;
            return this;
        }

        /// <summary>Only has an effect on design data in their variant form.</summary>
        public Builder SetActiveTests(params IReadOnlyList<string> tests)
        {
            _data.ActiveTests = tests;
            return this;
        }

        public LogicInitData Build() => _data;
    }
}
