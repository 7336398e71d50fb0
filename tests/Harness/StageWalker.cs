using System.Numerics;
using Client.Explorer;
using Client.Scenes;
using CoreGameplay;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Harness;

/// <summary>
/// Walks a stage by pointer: it holds a screen edge, taps things, clicks through talks and lessons, and has the battles on its way
/// fought. It asks the scene only where things stand and whether they can be used. Rooms and things go by their art ids.
/// </summary>
public sealed class StageWalker(TestPlayer player)
{
    private const float TapDistance = 430;

    /// <summary>A thing this near is in view even behind the team.</summary>
    private const float NearDistance = 300;

    private const double PollSeconds = 0.2;
    private const int MostPolls = 600;
    private const int MostSteps = 200;

    private static readonly string[] StoryControls = ["lesson-control", "lesson-anywhere", "skip", "video_skip", "talk"];
    private static readonly string[] EndWindowParts = ["pauseTitle", "staminaTitle", "deadTitle", "completeTitle", "wonTitle", "collect"];

    private readonly HashSet<int> _used = [];

    /// <summary>Runs when a battle has begun, and must fight it to its end.</summary>
    public Action Fight { get; init; } = () => new Fighter(player).Fight();

    /// <summary>When false, the walker clicks through every phrase of a talk and watches films to their end.</summary>
    public bool SkipsTalks { get; init; } = true;

    /// <summary>Selects the things that the walker also uses in the rooms it passes through; by default none.</summary>
    public Func<IInteractiveObject, bool> StopsAt { get; init; } = _ => false;

    /// <summary>When true, the walker takes a thing's last possible choice instead of the first.</summary>
    public bool TakesLastChoice { get; init; }

    /// <summary>Runs whenever <see cref="Settle"/> has found that the team can walk.</summary>
    public Action<StageWalker>? Settled { get; init; }

    public static bool IsOnStage => IIC.Find<IEnviromentControl>()?.CurrentRoom != null;

    public static string Room => IIC.Get<IEnviromentControl>().CurrentRoomId;

    public static float TeamX => IIC.Get<IUnitsControl>().UnitsContainer.Position.X;

    /// <summary>The ids of the interactive objects that the walker has gone to.</summary>
    public IReadOnlySet<int> Used => _used;

    /// <summary>Whether a window asks to end the run, or the run is over.</summary>
    public bool IsAtEnd => !IsOnStage || EndWindowParts.Any(player.Sees);

    public static bool HasControl =>
        IIC.Find<IUnitsControl>() is { HasControl: true } && !IIC.Get<ICutSceneProvider>().HasCutScene && !Fighter.IsInBattle;

    private static IExplorerData Explorer => IIC.Get<IExplorerData>();

    /// <summary>The scene object of a thing in the current room.</summary>
    public static SceneObject Thing(string id)
    {
        var things = IIC.Get<IEnviromentControl>().CurrentRoom.InteractiveObjects;
        return things.SingleOrDefault(entry => entry.InstanceId == id)?.Obj
            ?? throw new PlayFailedException($"'{Room}' has no thing '{id}'; it has {string.Join(", ", things.Select(entry => entry.InstanceId))}");
    }

    /// <summary>Waits for a stage that is being entered, and for its opening talk to be over.</summary>
    public StageWalker WaitForStage()
    {
        _used.Clear();
        player.WaitUntil(() => IsOnStage, "the stage to open");
        Settle();
        return this;
    }

    /// <summary>Answers talks and choices and fights battles. Returns true when the team can walk, and false at <see cref="IsAtEnd"/>.</summary>
    public bool Settle()
    {
        // Twice in a row, because a window or a talk takes a few frames to come.
        for (int poll = 0, calm = 0; calm < 2; poll++)
        {
            if (poll == MostPolls)
            {
                throw player.Game.Fail("The team does not get its control back");
            }

            player.Wait(PollSeconds);
            var isCalm = HasControl && player.Game.Loop.Input.HitAt(EdgePoint(-1)) == null;
            calm = isCalm ? calm + 1 : 0;
            if (!isCalm && IsAtEnd)
            {
                return false;
            }

            if (!isCalm)
            {
                Answer();
            }
        }

        Settled?.Invoke(this);
        return true;
    }

    /// <summary>Holds a screen edge (1 is right, -1 left) until the condition holds or the team stops, and lets go.</summary>
    public void Hold(int direction, Func<bool> until)
    {
        player.Press(EdgePoint(direction));
        var lastX = float.NaN;
        while (HasControl && !until() && TeamX != lastX)
        {
            lastX = TeamX;
            player.Game.Step();
        }

        player.Release();
    }

    /// <summary>Walks to an x of the room, through any fights. Returns false if it leaves the room or the run ends on the way.</summary>
    public bool WalkTo(float x)
    {
        var room = Room;
        var direction = Math.Sign(x - TeamX);
        for (var attempt = 0; IsOnStage && Room == room && (x - TeamX) * direction > 0; attempt++)
        {
            if (attempt == 6)
            {
                throw player.Game.Fail($"The team is stuck at x = {TeamX} in '{room}' on its way to {x}");
            }

            Hold(direction, () => (x - TeamX) * direction <= 0);
            if (!Settle())
            {
                return false;
            }
        }

        return IsOnStage && Room == room;
    }

    /// <summary>Walks near a thing of this room and taps it, without waiting for what follows.</summary>
    public void Tap(string id)
    {
        var x = Thing(id).Transform.Position.X;
        var distance = Math.Abs(x - TeamX);
        if (distance <= NearDistance || WalkTo(x - (Math.Sign(x - TeamX) * Math.Min(TapDistance, distance - 1))))
        {
            player.Click(Thing(id).GetInChildren<TapActivation>()?.Object ?? throw player.Game.Fail($"The thing '{id}' is gone or not here yet"));
        }
    }

    /// <summary>Taps a thing of this room or walks into it, whichever it needs, and sees it through.</summary>
    public void Use(string id)
    {
        var record = Explorer.GetCurrentRoomInteractiveObjects().Single(record => record.OrvanId == id);
        _used.Add(record.Id);
        if (record.Activations.Values.Any(activation => activation.Settings!.Triggers.Values.Contains(ActivationTriggerType.ContractGroup)))
        {
            WalkInto(record);
            return;
        }

        Tap(id);
        Settle();
    }

    /// <summary>Takes the fewest ways to a room.</summary>
    public void GoTo(string room)
    {
        while (Room != room && !IsAtEnd)
        {
            var from = Room;
            if (Explorer.GetCurrentRoomInteractiveObjects().FirstOrDefault(thing => IsUnused(thing) && StopsAt(thing)) is { } stop)
            {
                Use(stop.OrvanId!);
                continue;
            }

            Use(FindWay(from, room)?.OrvanId ?? throw player.Game.Fail($"No open way leads from '{from}' to '{room}'"));
            if (IsOnStage && Room == from && !IsAtEnd)
            {
                throw player.Game.Fail($"The team does not get from '{from}' towards '{room}'");
            }
        }
    }

    /// <summary>Uses every thing and every way of the stage but its exit. This takes more energy than a run has.</summary>
    public void Explore()
    {
        for (var step = 0; !IsAtEnd && FindUnused() is { } next; step++)
        {
            if (step == MostSteps)
            {
                throw player.Game.Fail("The stage has no end of things");
            }

            Visit(next);
        }
    }

    /// <summary>Goes to the exit and uses it; afterwards the end window is open, whether the run was won or not.</summary>
    public void Finish() => Visit(Explorer.GetStageInteractiveObjects().First(record => record.IconType == IconType.Exit));

    /// <summary>Answers the end window with "home", collects the rewards, and waits until the stage is gone.</summary>
    public void GoHome()
    {
        player.WaitUntil(
            () =>
            {
                if (((string[])["leave", "home", "collect", "thanks", "hello"]).FirstOrDefault(player.CanClick) is { } button)
                {
                    player.Click(button);
                }

                player.Wait(PollSeconds);
                return !IsOnStage;
            },
            "the run to end");
    }

    private static bool IsUsable(IInteractiveObject record) => Explorer.GetInteractiveObjectState(record.Id).Value.Type == InteractiveType.VisibleActivate;

    private static string RoomOf(IInteractiveObject record) => Explorer.RoomData.GetRoom(record.RoomId);

    /// <summary>The first way of a shortest route. A way's art id is "FROM_to_TO".</summary>
    private static IInteractiveObject? FindWay(string from, string to)
    {
        var ways = Explorer.GetStageInteractiveObjects().Where(record => record.IconType == IconType.Go && IsUsable(record)).ToLookup(RoomOf);
        var seen = new HashSet<string> { from };
        var open = new Queue<(IInteractiveObject Way, IInteractiveObject First)>(ways[from].Select(way => (way, way)));
        while (open.TryDequeue(out var step))
        {
            var room = step.Way.OrvanId![(RoomOf(step.Way).Length + "_to_".Length)..];
            if (room == to)
            {
                return step.First;
            }

            foreach (var way in seen.Add(room) ? ways[room] : [])
            {
                open.Enqueue((way, step.First));
            }
        }

        return null;
    }

    private bool IsUnused(IInteractiveObject record) => IsUsable(record) && !_used.Contains(record.Id);

    // Levers come last, because one may close a way; in a room, things come before the ways out of it.
    private IInteractiveObject? FindUnused() => Explorer.GetStageInteractiveObjects()
        .Where(record => record.IconType != IconType.Exit && IsUnused(record))
        .Where(record => RoomOf(record) == Room || FindWay(Room, RoomOf(record)) != null)
        .OrderBy(record => (record.IconType == IconType.Knowledge, RoomOf(record) != Room, record.IconType == IconType.Go))
        .ThenBy(record => RoomOf(record) == Room ? Math.Abs(Thing(record.OrvanId!).Transform.Position.X - TeamX) : 0)
        .FirstOrDefault();

    private void Visit(IInteractiveObject record)
    {
        GoTo(RoomOf(record));
        if (!IsAtEnd)
        {
            Use(record.OrvanId!);
        }
    }

    private void WalkInto(IInteractiveObject record)
    {
        var room = Room;
        var direction = Math.Sign(Thing(record.OrvanId!).Transform.Position.X - TeamX);
        for (var attempt = 0; Room == room && IsUsable(record); attempt++)
        {
            if (attempt == 6)
            {
                throw player.Game.Fail($"The team does not reach '{record.OrvanId}' in '{room}'; it stands at x = {TeamX}");
            }

            Hold(direction, () => !IsUsable(record));
            if (!Settle())
            {
                return;
            }
        }
    }

    private void Answer()
    {
        if (Fighter.IsInBattle)
        {
            Fight();
        }
        else if (StoryControls.Except(SkipsTalks ? [] : ["skip", "video_skip"]).Append("act").FirstOrDefault(player.CanClick) is { } control
            && player.FindAll(control).Select(one => player.Sight.FindPressPoint(one, out _)).OfType<Vector2>().ToList() is [var first, ..] points)
        {
            player.ClickAt(TakesLastChoice ? points[^1] : first);
        }
    }

    private Vector2 EdgePoint(int direction) => player.ScreenSize * new Vector2(0.5f + (0.48f * direction), 0.5f);
}
