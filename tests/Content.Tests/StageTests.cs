using System.Text;
using Logic.Tests;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Simulation;

namespace Content.Tests;

/// <summary>Plays the whole story with the commands that the client would send. Each command runs as a preview first.</summary>
public class StageTests
{
    private readonly GameHost _game = new(Encoding.UTF8.GetString(DesignArchive.Read("en"))) { Saves = false };
    private readonly Queue<Action> _shown = [];
    private readonly HashSet<int> _used = [];
    private bool _isComplete;
    private int _screens;

    private IExplorerStatic World => _game.Rules.ExplorerAccessor.Static;

    private int Room => _game.Rules.ExplorerAccessor.State.RoomId;

    [Fact]
    public void EachStageIsFullyExplorableGivesItsStarsAndUnlocksTheNext()
    {
        AddScreens();
        Send(commands => commands.ClearOldSession());
        Send(commands => commands.StartSession());
        Send(commands => commands.PlayerLevelUp());

        var stages = World.Stages.Values.Where(stage => stage is { ComingSoon: false, PlotChapter: > 0 }).OrderBy(stage => stage.PlotChapter).ToList();
        foreach (var stage in stages)
        {
            Enter(stage);
            var rooms = new HashSet<int>();
            SeeEverything(stage.StartRoomId, rooms);
            Assert.Equal(World.Rooms.Values.Where(room => room.StageId == stage.Id).Select(room => room.Id).Order(), rooms.Order());
            Leave(stage);
            Assert.Equal(stage.PlotChapter + 1, GetValue("plot_stage"));

            // The second run has no cut-scenes and turns everything that can be turned.
            if (stage.Repeatable)
            {
                Enter(stage);
                SeeEverything(stage.StartRoomId, []);
                Use(World.Objects.Values.Where(thing => thing.RoomId == Room && thing.IconType == IconType.Knowledge));
                Leave(stage);
            }
        }

        Assert.Equal(stages.Count * 3, GetValue("stars earned ever"));
        Assert.Equal(stages.Count(stage => stage.Repeatable), GetValue("letters found"));
        Assert.DoesNotContain(_game.Log.Lines, line => line.StartsWith("log with error", StringComparison.Ordinal));
    }

    /// <summary>Minimal stand-ins for the client impacts that a run needs.</summary>
    private void AddScreens()
    {
        foreach (var logics in new[] { _game.Logics, _game.SandboxLogics })
        {
            var isReal = logics == _game.Logics;
            foreach (var kind in ContentHost.OnlyShown.Append(ImpactType.ImpUnitInit))
            {
                logics.ImpactController.RegisterImpact<IImpact>(kind, (_, _) => _screens += isReal ? 1 : 0);
            }

            logics.ImpactController.RegisterImpact<IImpact>(ImpactType.ImpCompleteStage, (_, _) => _isComplete |= isReal);
            logics.ImpactController.RegisterImpact<IImpactMoveTeamData>(ImpactType.ImpMoveTeam, (impact, _) => Show(() => EnterRoom(impact.RoomId)));
            logics.ImpactController.RegisterImpact<IImpactCutSceneData>(ImpactType.ImpCutScene, (impact, _) => Show(() => Play(impact.CutSceneId)));

            void Show(Action action)
            {
                if (isReal)
                {
                    _screens++;
                    _shown.Enqueue(action);
                }
            }
        }
    }

    private void Enter(IStage stage)
    {
        _used.Clear();
        _isComplete = false;
        Send(commands => commands.MoveToExplorer(stage.Id));
        Send(commands => commands.SetStamina(100));
        EnterRoom(stage.StartRoomId);
    }

    private void EnterRoom(int room)
    {
        Send(commands => commands.SetRoom(room));
        Send(commands => commands.Activation(ExplorerImpactType.RoomsInit, room, null));
    }

    private void Play(int scene)
    {
        foreach (var (index, frame) in _game.Game.Static.CutScenesStatic.CutScenes[scene].Frames)
        {
            if (frame.Data is ICutSceneImpact { TemplateLabel: CutSceneType.Impact })
            {
                Send(commands => commands.RunCutSceneImpact(scene, index));
            }
        }
    }

    /// <summary>Uses every object in this room and the rooms behind it, then returns.</summary>
    private void SeeEverything(int room, HashSet<int> seen)
    {
        seen.Add(room);
        Use(World.Objects.Values.Where(thing => thing.RoomId == room && thing.IconType is not (IconType.Go or IconType.Exit or IconType.Knowledge)));
        foreach (var next in Ways(room).Where(way => !seen.Contains(way.Room)).ToList())
        {
            Use([next.Way]);
            Assert.Equal(next.Room, Room);
            SeeEverything(next.Room, seen);
            Use([Ways(next.Room).Single(way => way.Room == room).Way]);
        }
    }

    /// <summary>Walks to the exit through open doors and ends the run there.</summary>
    private void Leave(IStage stage)
    {
        var exit = World.Objects.Values.Single(thing => thing.IconType == IconType.Exit && World.Rooms[thing.RoomId].StageId == stage.Id);
        foreach (var way in FindRoad(Room, exit.RoomId, [])!)
        {
            Use([way]);
        }

        Use([exit]);
        Assert.True(_isComplete, $"The exit of stage {stage.Id} does not end it");
        Send(commands => commands.EndExplorer([], LogExplorerType.FinishImpact));
        Send(commands => commands.PlayerLevelUp());
    }

    private List<IInteractiveObject>? FindRoad(int from, int to, HashSet<int> seen) => from == to
        ? []
        : Ways(from).Where(way => seen.Add(way.Room))
            .Select(way => FindRoad(way.Room, to, seen) is { } rest ? [way.Way, .. rest] : (List<IInteractiveObject>?)null)
            .FirstOrDefault(road => road != null);

    private IEnumerable<(IInteractiveObject Way, int Room)> Ways(int room) => World.Objects.Values
        .Where(thing => thing.RoomId == room && thing.IconType == IconType.Go && IsOpen(thing))
        .Select(way => (way, World.Rooms.Values.Single(other => way.OrvanId == $"{World.Rooms[room].OrvanId}_to_{other.OrvanId}").Id));

    private bool IsOpen(IInteractiveObject thing) =>
        _game.Rules.ExplorerAccessor.GetInteractiveData(thing.Id).Availibility == AvailibilityType.VisibleAndEnable;

    /// <summary>Uses each object once, including those revealed by another object.</summary>
    private void Use(IEnumerable<IInteractiveObject> things)
    {
        while (things.FirstOrDefault(thing => IsOpen(thing) && (thing.IconType == IconType.Go || _used.Add(thing.Id))) is { } thing)
        {
            // The last activation requires no perk.
            var (screens, sent) = (_screens, _game.Sent.Count);
            Send(commands => commands.ActivationObject(thing.Id, thing.Activations.Keys.Max(), null, null));
            Assert.True(_screens > screens || _isComplete || _game.Sent[sent].Changes.Any(change => IsGain(thing, change)), $"{thing.OrvanId} does nothing");
            if (_game.Rules.BattleAccessor.State.Data != null)
            {
                Send(commands => commands.StartBattle(null));
                Send(commands => commands.CheatEndBattle());
                Send(commands => commands.FinishBattle());
            }

            if (thing.IconType == IconType.Go)
            {
                return;
            }
        }
    }

    /// <summary>Whether the change is more than the price and the mark that the thing was used.</summary>
    private bool IsGain(IInteractiveObject thing, string change) => !((string[])
    [
        "root.log.", "root.last_interactive_id.", $"scorers.map.set.{_game.Rules.ScorersAccessor.StaminaId}.", $"interactive_objects.map.set.{thing.Id}.",
    ]).Any(change.Contains);

    private void Send(Action<ICommands> command)
    {
        // A long log only makes the comparisons slow.
        LogicLog.IsClear = true;
        _game.Send(command);
        while (_shown.TryDequeue(out var next))
        {
            next();
        }
    }

    private long GetValue(string name)
    {
        var scorers = _game.Rules.ScorersAccessor;
        return scorers.State.Values[scorers.Static.Scorers.Values.Single(scorer => scorer.Label == name || scorer.Title == name).Id];
    }
}
