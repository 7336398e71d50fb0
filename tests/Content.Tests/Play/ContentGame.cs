using Base;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Content.Tests.Play;

/// <summary>
/// The project's own game without a screen. What a client does after a command happens here at once: it shows the changes, plays
/// cut-scenes, leads the team to the next room and ends a finished run. Any error in the log fails.
/// </summary>
public sealed class ContentGame : ICommandStorage, ILogicStorage, ILogController
{
    private readonly byte[] _content;
    private readonly InternalContext _game;
    private readonly Queue<Action> _nextSteps = new();

    public ContentGame(byte[] content)
    {
        _content = content;
        var environment = new HostEnvironment { Clock = Clock, Random = new Random(1) };
        _game = (InternalContext)ClientLogicCreator.Create(
            LogicInitData.Builder.CreateClient(this).SetController(this).SetEnvironment(environment).Build());
        AddScreens(_game.Logics.ImpactController);
    }

    public InternalAccessors Rules => _game.Accessors;

    public InternalAdditionalLogics Logics => _game.Logics;

    public MovingClock Clock { get; } = new();

    /// <summary>How many commands it took.</summary>
    public int Commands { get; private set; }

    public ILogicStorage Storage => this;

    public long Now => 0;

    public LogLogicType LogType => LogLogicType.Error;

    public void Send(Action<ICommands> command)
    {
        command(_game.Commands);
        Commands++;
        Show();
        while (_nextSteps.TryDequeue(out var step))
        {
            step();
        }
    }

    public bool Holds(ICondition? condition) => _game.Logic.CheckUnit(condition, -1);

    public int Calculate(IFormula? formula) => Rules.FormulaController.CalculateWhole(formula, (IImpactContext?)null);

    public long Count(int scorer, int stage = 0) => Logics.ScorersLogic.GetScorer(scorer, stage);

    /// <summary>A counter of a stage, by its label.</summary>
    public long Count(string label, int stage) => Count(Rules.ScorersAccessor.GetScorer(label)!.Id, stage);

    public bool CanPay(IEnumerable<IPrice?> prices)
    {
        try
        {
            Rules.ScorersAccessor.CheckPrices(prices, Rules.FormulaController);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    public T GetStatic<T>() => Json.Read<T>(_content)!;

    public T GetState<T>() => Json.Read<T>("{}")!;

    public T? GetServerState<T>() => default;

    public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState)
    {
    }

    public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
    {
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

    public void EnterRoom(int roomId)
    {
        Send(commands => commands.SetRoom(roomId));
        Send(commands => commands.Activation(ExplorerImpactType.RoomsInit, roomId, new() { Room = Rules.ExplorerAccessor.Rooms[roomId].OrvanId }));
    }

    private void AddScreens(ImpactController impacts)
    {
        ImpactType[] onlyShown =
        [
            ImpactType.ImpBubble, ImpactType.ImpChangeMusic, ImpactType.ImpSoundControl, ImpactType.ImpBubbleIntObject, ImpactType.UnitImpBubble,
            ImpactType.UnitImpColorFilter, ImpactType.ImpShake, ImpactType.UnitImpAnimState, ImpactType.ImpUnitInit, ImpactType.ImpNotifyOffer,
            ImpactType.ImpNotifyGacha, ImpactType.ImpPushRequest, ImpactType.ImpPushOn, ImpactType.ImpPushOff, ImpactType.ImpRating,
        ];
        Array.ForEach(onlyShown, type => impacts.RegisterImpact<IImpact>(type, (_, _) => { }));
        impacts.RegisterImpact<IImpactMoveTeamData>(ImpactType.ImpMoveTeam, (move, _) => _nextSteps.Enqueue(() => EnterRoom(move.RoomId)));
        impacts.RegisterImpact<IImpactCutSceneData>(ImpactType.ImpCutScene, (scene, _) => _nextSteps.Enqueue(() => PlayCutScene(scene.CutSceneId)));
        impacts.RegisterImpact<IImpact>(ImpactType.ImpCompleteStage, (_, _) => _nextSteps.Enqueue(() =>
            Send(commands => commands.EndExplorer([], LogExplorerType.FinishImpact))));
        impacts.RegisterImpact<IImpactActivateInteractiveObject>(ImpactType.ImpActivateInteractive, (next, _) => _nextSteps.Enqueue(() =>
            Send(commands => commands.ActivationObject(next.InteractiveObjectId, 0, null, null))));
    }

    private void PlayCutScene(int id)
    {
        ICutSceneType[] frames = [.. Rules.CutSceneAccessor.GetCutScene(id)!.Frames.OrderBy(frame => frame.Key).Select(frame => frame.Value)];
        for (var index = 0; index < frames.Length; index++)
        {
            if (!Holds(frames[index].Condition))
            {
                continue;
            }

            var frame = index;
            Send(commands => commands.SetCutScene(id, LogTutorialType.Execute, frame));
            if (frames[index].Data!.TemplateLabel == CutSceneType.Impact)
            {
                Send(commands => commands.RunCutSceneImpact(id, frame));
            }

            Send(commands => commands.SetCutScene(id, LogTutorialType.Complete, frame));
        }
    }

    private void Show()
    {
        Array.ForEach(_game.Logic.GetCutSceneResults(), frame => frame.Execute());
        foreach (var result in _game.Logic.GetCallbacks())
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
        /// <summary>UTC, in Unix seconds; a midnight at first.</summary>
        public long Now { get; set; } = 86400 * 20000;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
