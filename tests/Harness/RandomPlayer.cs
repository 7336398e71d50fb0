using System.Numerics;
using System.Text.Json;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Canvas;
using Engine.Input;
using Engine.Objects;

namespace Harness;

/// <summary>
/// Clicks, holds, drags and scrolls by chance, without waiting for transitions, and sometimes resizes the window, reloads or skips hours.
/// It fails on an error in the log, an error dialog or a negative balance. The same seed plays the same game.
/// </summary>
public sealed class RandomPlayer(TestPlayer player, int seed)
{
    private const int RememberedActions = 14;
    private const int MostStepsHome = 1500;

    private static readonly Vector2[] Sizes = [new(1920, 1080), new(1280, 720), new(1024, 768), new(2560, 1080), new(801, 603)];

    /// <summary>The controls that lead towards the hall, the most urgent first.</summary>
    private static readonly string[] WaysHome =
    [
        "lesson-control", "lesson-anywhere", "skip", "talk", "battle_quit_yes", "leave", "home", "collect", "thanks", "later", "close", "ok",
        "no", "back", "hello", "exit",
    ];

    private readonly Random _random = new(seed);
    private readonly Queue<string> _actions = [];
    private readonly SortedSet<string> _windows = [];
    private string? _checkedState;

    /// <summary>The number of input events sent by <see cref="Play"/>.</summary>
    public int Events { get; private set; }

    /// <summary>The model names of the windows that have been open.</summary>
    public IReadOnlySet<string> Windows => _windows;

    private OffscreenGame Game => player.Game;

    private IGuiService Gui => Game.Services.Resolve<IGuiService>();

    private bool IsInHall => !StageWalker.IsOnStage && Gui.Logic is { HasScreens: false, IsBlocked: false, CurrentLoading: null } windows
        && windows.CurrentPersistentId == typeof(LobbyModel) && player.CanClick("set_out");

    /// <summary>Makes this many gestures; each is one or more input events and a short pause, or none.</summary>
    public void Play(int gestures) => Explain(() =>
    {
        for (var gesture = 0; gesture < gestures; gesture++)
        {
            MakeGesture();
            Pause();
            Check();
        }
    });

    /// <summary>Backs out of whatever is open, by pointer, and fails if that doesn't lead to a usable hall.</summary>
    public void ReturnToHall() => Explain(() =>
    {
        for (var step = 0; !IsInHall; step++)
        {
            if (step == MostStepsHome)
            {
                throw Game.Fail($"The hall cannot be reached\n{Gui.Logic}");
            }

            StepHome();
            player.Wait(0.3);
            Check();
        }
    });

    private void MakeGesture()
    {
        var point = _random.Next(2) == 0 ? PickControl() ?? PickPoint() : PickPoint();
        switch (_random.Next(1000))
        {
            case < 620:
                Click(point);
                break;
            case < 740:
                ClickRepeatedly(point);
                break;
            case < 800:
                Hold(point);
                break;
            case < 860:
                // On a stage this walks; mostly to the right, where the way leads.
                Hold(player.ScreenSize * new Vector2(_random.Next(4) == 0 ? 0.02f : 0.98f, 0.5f));
                break;
            case < 930:
                Drag(point);
                break;
            case < 990:
                Note("wheel", point);
                Send(new WheelTurned(0, _random.Next(-5, 6), point.X, point.Y));
                break;
            case < 992:
                Note("clock jump");
                Game.Clock.Advance(TimeSpan.FromHours(_random.Next(1, 30)));
                break;
            case < 999:
                var size = Pick(Sizes);
                Note($"resize to {size}");
                Send(new Resized((int)size.X, (int)size.Y, 1));
                break;
            default:
                Note("reload");
                Game.Reload();
                break;
        }
    }

    private void Click(Vector2 point, int clicks = 1)
    {
        Note($"click {clicks}", point);
        var press = new PointerPressed(PointerButton.Primary, point.X, point.Y, clicks);
        var release = new PointerReleased(PointerButton.Primary, point.X, point.Y);
        if (_random.Next(4) == 0)
        {
            Send(press, release);
            return;
        }

        Send(press);
        Send(release);
    }

    private void ClickRepeatedly(Vector2 point)
    {
        var count = _random.Next(2, 5);
        for (var click = 1; click <= count; click++)
        {
            Click(point, click);
            RunFrames(_random.Next(10));
        }
    }

    private void Hold(Vector2 point)
    {
        Note("hold", point);
        Send(new PointerPressed(PointerButton.Primary, point.X, point.Y));
        RunFrames(_random.Next(10, 120));
        Send(new PointerReleased(PointerButton.Primary, point.X, point.Y));
    }

    private void Drag(Vector2 from)
    {
        var to = PickPoint();
        var frames = _random.Next(1, 12);
        Note($"drag to {to}", from);
        Send(new PointerPressed(PointerButton.Primary, from.X, from.Y));
        for (var frame = 1; frame <= frames; frame++)
        {
            var point = Vector2.Lerp(from, to, (float)frame / frames);
            Send(new PointerMoved(point.X, point.Y));
        }

        Send(new PointerReleased(PointerButton.Primary, to.X, to.Y));
    }

    // Mostly shorter than a transition, so that input arrives in the middle of one.
    private void Pause() => RunFrames(_random.Next(10) switch
    {
        < 3 => 0,
        < 9 => _random.Next(1, 15),
        _ => _random.Next(15, 60),
    });

    private void StepHome()
    {
        // Lessons and the opening stages have no way back; chance gets the player through them.
        var way = _random.Next(5) == 0 ? null : WaysHome.FirstOrDefault(player.CanClick);
        if (way != null && player.FindPressPoint(way) is { } point)
        {
            Note("home by " + way, point);
            player.ClickAt(point);
        }
        else if (StageWalker.IsOnStage && !Fighter.IsInBattle && _random.Next(2) == 0)
        {
            player.HoldAt(player.ScreenSize * new Vector2(0.98f, 0.5f), 1);
        }
        else if (StageWalker.IsOnStage || _random.Next(5) == 0)
        {
            // A popup covers the other controls and closes with a press outside it.
            var anywhere = (_random.Next(4) == 0 ? null : PickControl()) ?? PickPoint();
            Note("home by chance", anywhere);
            player.ClickAt(anywhere);
        }
    }

    private Vector2 PickPoint() => player.ScreenSize * new Vector2(_random.NextSingle(), _random.NextSingle());

    private Vector2? PickControl()
    {
        var sight = player.Sight;
        var controls = sight.Objects.Where(IsControl).ToArray();
        _random.Shuffle(controls);
        return controls.Select(control => sight.FindPressPoint(control, out _)).FirstOrDefault(point => point != null);
    }

    private static bool IsControl(SceneObject one) =>
        one.Get<IPointerClick>() != null || one.Get<IPointerDown>() != null || one.Get<Collider>() is { IsEnabled: true };

    private T Pick<T>(T[] choices) => choices[_random.Next(choices.Length)];

    private void Send(params InputEvent[] inputs)
    {
        Array.ForEach(inputs, Game.Loop.Input.Queue.Add);
        Events += inputs.Length;
        Game.Step();
    }

    private void RunFrames(int count)
    {
        for (var frame = 0; frame < count; frame++)
        {
            Game.Step();
        }
    }

    private void Check()
    {
        _windows.UnionWith(Gui.Facade.LoadedWindows.Select(window => window.Id.Name));
        if (_windows.Contains(nameof(ErrorDialogModel)))
        {
            throw Game.Fail("The error dialog has opened");
        }

        var saved = Game.Preferences.GetText("stateProd");
        if (saved != _checkedState && saved != "")
        {
            _checkedState = saved;
            CheckBalances(saved);
        }
    }

    private void CheckBalances(string saved)
    {
        var state = JsonElement.Parse(saved);
        var scorers = state.GetProperty("global_scorers");
        IEnumerable<(string Name, long Count)> balances =
        [
            .. Game.Logic.Static.ScorerStatic.Moneys.Values.Select(money => ($"money {money.Id}", Count(scorers, $"{money.ScorerId}"))),
            .. state.GetProperty("storage").EnumerateObject().Select(item => ($"item {item.Name}", item.Value.GetInt64())),
            .. state.GetProperty("units").EnumerateArray().Select(unit => ($"the shards of unit {Count(unit, "unit_id")}", Count(unit, "shards"))),
        ];
        foreach (var (name, count) in balances)
        {
            if (count < 0)
            {
                throw Game.Fail($"The balance of {name} is {count}");
            }
        }

        static long Count(JsonElement owner, string key) => owner.TryGetProperty(key, out var count) ? count.GetInt64() : 0;
    }

    private void Note(string action, Vector2 point) =>
        Note($"{action} at {point} on {(Game.Loop.Input.HitAt(point) is { } hit ? Sight.PathOf(hit) : "the scene")}");

    private void Note(string action)
    {
        _actions.Enqueue($"frame {Game.Loop.Time.Frame}: {action}");
        if (_actions.Count > RememberedActions)
        {
            _actions.Dequeue();
        }
    }

    private void Explain(Action play)
    {
        try
        {
            play();
        }
        catch (PlayFailedException failure)
        {
            throw new PlayFailedException($"Seed {seed}, after {Events} events: {failure.Message}\nLast actions:\n{string.Join('\n', _actions)}");
        }
    }
}
