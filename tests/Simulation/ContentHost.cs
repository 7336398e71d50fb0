using System.Buffers.Binary;
using Base;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Simulation;

/// <summary>Hosts the game's logic and content headless. Saves only on request, and fails on any logged error.</summary>
public abstract class ContentHost : ICommandStorage, ILogicStorage, ILogController
{
    /// <summary>The saved state of a new player.</summary>
    public const string NewPlayer = "{}";

    /// <summary>Presentation-only impacts, which don't affect the rules.</summary>
    public static readonly ImpactType[] OnlyShown =
    [
        ImpactType.ImpBubble, ImpactType.ImpChangeMusic, ImpactType.ImpSoundControl, ImpactType.ImpBubbleIntObject, ImpactType.UnitImpBubble,
        ImpactType.UnitImpColorFilter, ImpactType.ImpShake, ImpactType.UnitImpAnimState, ImpactType.ImpNotifyOffer, ImpactType.ImpNotifyGacha,
        ImpactType.ImpPushRequest, ImpactType.ImpPushOn, ImpactType.ImpPushOff, ImpactType.ImpRating,
    ];

    private readonly byte[] _content;
    private string _state;

    /// <summary>The impacts in <paramref name="ignored"/> do nothing: the client's reaction to them is irrelevant to this host.</summary>
    protected ContentHost(byte[] content, int seed, params ImpactType[] ignored)
        : this(content, seed, NewPlayer, ignored)
    {
    }

    protected ContentHost(byte[] content, int seed, string state, params ImpactType[] ignored)
    {
        _content = content;
        _state = state;
        Environment = new() { Clock = Clock, Random = new Random(seed) };
        Game = (InternalContext)ClientLogicCreator.Create(
            LogicInitData.Builder.CreateClient(this).SetController(this).SetEnvironment(Environment).Build());
        AddScreens(Game.Logics.ImpactController, ignored);
    }

    public InternalAccessors Rules => Game.Accessors;

    public MovingClock Clock { get; } = new();

    /// <summary>A checksum of the hashes of all commands so far.</summary>
    public ulong Checksum { get; private set; }

    public ILogicStorage Storage => this;

    public long Now => 0;

    public LogLogicType LogType => LogLogicType.Error;

    protected HostEnvironment Environment { get; }

    protected InternalContext Game { get; }

    public T GetStatic<T>() => Json.Read<T>(_content)!;

    public T GetState<T>() => Json.Read<T>(_state)!;

    public T? GetServerState<T>() => default;

    public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState) => _state = Json.Write(clientState);

    /// <summary>Returns the state as the client would store it.</summary>
    public string Save()
    {
        Game.Save();
        return _state;
    }

    public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
    {
        if (data.StateHash is { } hash)
        {
            Checksum = (Checksum * 31) + BinaryPrimitives.ReadUInt64LittleEndian(hash);
        }
    }

    public void ChangeServerState()
    {
    }

    public void PreCommand()
    {
    }

    public void Log(string message, bool hasError)
    {
        if (hasError)
        {
            throw new InvalidOperationException(message);
        }
    }

    public void LogChanges(string[] mes)
    {
    }

    public void Exeption(Exception exception, string nameCommand, object[] args) =>
        throw new InvalidOperationException($"Error command = {nameCommand}({string.Join(',', args)}) {exception.Message}", exception);

    public void LogImmediately(string message, LogLogicType type) => Log(message, type == LogLogicType.Error);

    public bool TakesImmediately(LogLogicType type) => type == LogLogicType.Error;

    /// <summary>Registers stand-ins for the client's impacts.</summary>
    protected static void AddScreens(ImpactController impacts, params ImpactType[] ignored) =>
        Array.ForEach([.. OnlyShown, .. ignored], type => impacts.RegisterImpact<IImpact>(type, (_, _) => { }));

    /// <summary>Creates a sandbox that follows the state.</summary>
    protected EmulateContext CreateSandbox(HostEnvironment environment, params ImpactType[] ignored)
    {
        var sandbox = (EmulateContext)ClientLogicCreator.CreateEmulate(
            LogicInitData.Builder.CreateEmulate(this).SetController(this).SetEnvironment(environment).Build());
        sandbox.RefreshState(Game.State);
        AddScreens(sandbox.Logics.ImpactController, ignored);
        return sandbox;
    }

    /// <summary>Changes the state directly, as no command could.</summary>
    protected void Change(Action rule)
    {
        Game.Logic.BatchAction(rule);
        Game.ChangesApplier.ApplyAndClear();
    }

    /// <summary>Applies the last turn's changes to the client's views.</summary>
    protected void Show()
    {
        foreach (var result in Game.Logic.GetCallbacks())
        {
            foreach (var frame in result.AbilityResult?.Frames ?? [])
            {
                frame.Execute();
            }

            foreach (var frame in result.OtherTurnResult?.Frames ?? [])
            {
                frame.Execute();
            }
        }
    }

    public sealed class MovingClock : TimeProvider
    {
        /// <summary>UTC, in Unix seconds; starts at midnight.</summary>
        public long Now { get; set; } = 86400 * 20000;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
