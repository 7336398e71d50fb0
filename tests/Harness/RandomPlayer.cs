using System.Numerics;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Canvas;
using Engine.Input;
using Engine.Objects;

namespace Harness;

/// <summary>
/// Clicks, holds, drags, scrolls and presses keys at random, without waiting for transitions. Sometimes it resizes the window, takes
/// the focus away, reloads, restarts or skips hours.
/// It fails on an error in the log, an error dialog, a negative balance or a stalled stage. The same seed plays the same game.
/// </summary>
public sealed class RandomPlayer(TestPlayer player, int seed)
{
    private const int RememberedActions = 14;
    private const int GesturesPerStallCheck = 30;
    private const int MostStepsHome = 1500;

    private static readonly Vector2[] Sizes = [new(1920, 1080), new(1280, 720), new(1024, 768), new(2560, 1080), new(801, 603)];

    private static readonly Key[] Keys = [Key.Tab, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down, Key.Enter, Key.Enter, Key.Space, Key.Escape, Key.Backspace];
    private static readonly string[] TypedTexts = ["a", "Привет", "{0}", "<b>", "😀"];

    /// <summary>Slow frames change which events and transitions coincide, and make game time pass at a lower cost.</summary>
    private static readonly double[] FrameLengths = [OffscreenGame.FrameSeconds, 1 / 30.0, 0.1, 0.1, 0.1];

    /// <summary>The controls that lead towards the hall, the most urgent first.</summary>
    private static readonly string[] WaysHome =
    [
        "lesson-control", "lesson-anywhere", "skip", "talk", "battle_quit_yes", "leave", "home", "collect", "thanks", "later", "close", "ok",
        "no", "back", "hello", "exit",
    ];

    private static readonly string[] Exits = ["back", "exit", "leave", "battle_quit_yes"];

    private readonly Random _random = new(seed);
    private readonly Queue<string> _actions = [];
    private readonly Dictionary<string, int> _pressesByControl = [];
    private readonly BalanceCheck _balances = new(player.Game);
    private double _frameSeconds = OffscreenGame.FrameSeconds;
    private bool _lingers;

    /// <summary>The number of input events sent by <see cref="Play"/>.</summary>
    public int Events { get; private set; }

    public PlayTally Tally { get; } = new();

    private OffscreenGame Game => player.Game;

    private IGuiService Gui => Game.Services.Resolve<IGuiService>();

    private bool IsInHall => !StageWalker.IsOnStage && Gui.Logic is { HasScreens: false, IsBlocked: false, CurrentLoading: null } windows
        && windows.CurrentPersistentId == typeof(LobbyModel) && player.CanClick("set_out");

    /// <summary>Makes this many gestures; each is one or more input events and a short pause, or none.</summary>
    /// <param name="lingers">Seldom aims at the controls that leave a stage or a full-screen window.</param>
    public void Play(int gestures, bool lingers = false) => Explain(() =>
    {
        _lingers = lingers;
        for (var gesture = 0; gesture < gestures; gesture++)
        {
            MakeGesture();
            Pause();
            Check();
            if (gesture % GesturesPerStallCheck == GesturesPerStallCheck - 1)
            {
                new StallCheck(player).Check();
            }
        }
    });

    /// <summary>Backs out of whatever is open, by pointer, and fails if that doesn't lead to a usable hall.</summary>
    public void ReturnToHall() => Explain(() =>
    {
        _lingers = false;
        for (var step = 0; !IsInHall; step++)
        {
            if (step == MostStepsHome)
            {
                throw Game.Fail($"The hall cannot be reached\n{Gui.Logic}");
            }

            _frameSeconds = FrameLengths[^1];
            StepHome();
            Wait(0.3, 0.3);
            Check();
        }

        CheckHall();
    });

    private void MakeGesture()
    {
        _frameSeconds = Pick(FrameLengths);
        var point = _random.Next(3) > 0 ? PickControl() ?? PickPoint() : PickPoint();
        switch (_random.Next(1000))
        {
            case < 570:
                Click(point);
                break;
            case < 690:
                ClickRepeatedly(point);
                break;
            case < 740:
                Hold(point);
                break;
            case < 810:
                // On a stage this walks; mostly to the right, where the way leads.
                Hold(player.ScreenSize * new Vector2(_random.Next(4) == 0 ? 0.02f : 0.98f, 0.5f));
                break;
            case < 870:
                Drag(point);
                break;
            case < 920:
                Note("wheel", point);
                Send(new WheelTurned(0, _random.Next(-5, 6), point.X, point.Y));
                break;
            case < 970:
                PressKeys();
                break;
            case < 990:
                InterruptPress(point);
                break;
            default:
                Disturb();
                break;
        }
    }

    private void Disturb()
    {
        switch (_random.Next(20))
        {
            case 0:
                Note("reload");
                Game.Reload();
                break;
            case 1:
                Note("restart");
                Game.Restart();
                break;
            case < 6:
                Note("clock jump");
                Game.Clock.Advance(TimeSpan.FromHours(_random.Next(1, 30)));
                break;
            default:
                var size = Pick(Sizes);
                Note($"resize to {size}");
                Send(new Resized((int)size.X, (int)size.Y, 1));
                break;
        }
    }

    private void PressKeys()
    {
        var keys = _random.GetItems(Keys, _random.Next(1, 6));
        Note("keys " + string.Join(' ', keys));
        Array.ForEach(keys, key => Send(new KeyPressed(key), new KeyReleased(key)));
        if (Game.Loop.Input.Focused is TextField)
        {
            Send(new TextTyped(Pick(TypedTexts)));
        }
    }

    /// <summary>Holds the primary button while something else happens.</summary>
    private void InterruptPress(Vector2 point)
    {
        var interruption = Pick<InputEvent[]>(
        [
            [new PointerPressed(PointerButton.Secondary, point.X, point.Y), new PointerReleased(PointerButton.Secondary, point.X, point.Y)],
            [new FocusChanged(false), new FocusChanged(true)],
            [new PointerLeft()],
            [new KeyPressed(Key.Tab), new KeyReleased(Key.Tab), new KeyPressed(Key.Enter), new KeyReleased(Key.Enter)],
        ]);
        Note($"press interrupted by {interruption[0]}", point);
        Send(new PointerPressed(PointerButton.Primary, point.X, point.Y));
        Array.ForEach(interruption, input => Send(input));
        Wait(0, 0.5);
        Send(new PointerReleased(PointerButton.Primary, point.X, point.Y));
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
            Wait(0, 0.16);
        }
    }

    private void Hold(Vector2 point)
    {
        Note("hold", point);
        Send(new PointerPressed(PointerButton.Primary, point.X, point.Y));
        Wait(0.16, 2);
        Send(new PointerReleased(PointerButton.Primary, point.X, point.Y));
    }

    private void Drag(Vector2 from)
    {
        var to = PickPoint();
        var frames = _random.Next(1, 7);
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
    private void Pause() => Wait(0, _random.Next(10) switch
    {
        < 3 => 0,
        < 8 => 0.3,
        _ => 1.2,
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
            player.Press(player.ScreenSize * new Vector2(0.98f, 0.5f));
            Wait(1, 1);
            player.Release();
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

    /// <summary>Mostly prefers the controls that were pressed least, which leads into the deeper windows.</summary>
    private Vector2? PickControl()
    {
        var sight = player.Sight;
        var avoidsExits = _lingers && _random.Next(8) > 0;
        var controls = sight.Objects.Where(one => IsControl(one) && !(avoidsExits && Exits.Contains(one.Name))).ToArray();
        _random.Shuffle(controls);
        var prefersNew = _random.Next(3) > 0;
        foreach (var control in controls.OrderBy(control => prefersNew ? _pressesByControl.GetValueOrDefault(KeyOf(control)) : 0))
        {
            if (sight.FindPressPoint(control, out _) is { } point)
            {
                _pressesByControl[KeyOf(control)] = _pressesByControl.GetValueOrDefault(KeyOf(control)) + 1;
                return point;
            }
        }

        return null;

        // Coarse on purpose: all rewards, or all cards of a list, count as one control.
        static string KeyOf(SceneObject control) => $"{control.Parent?.Name}/{control.Name}";
    }

    private static bool IsControl(SceneObject one) =>
        one.Get<IPointerClick>() != null || one.Get<IPointerDown>() != null || one.Get<Collider>() is { IsEnabled: true };

    private T Pick<T>(T[] choices) => choices[_random.Next(choices.Length)];

    private void Send(params InputEvent[] inputs)
    {
        Array.ForEach(inputs, Game.Loop.Input.Queue.Add);
        Events += inputs.Length;
        Game.Step(_frameSeconds);
    }

    private void Wait(double minSeconds, double maxSeconds)
    {
        for (var left = double.Lerp(minSeconds, maxSeconds, _random.NextDouble()); left > _frameSeconds / 2; left -= _frameSeconds)
        {
            Game.Step(_frameSeconds);
        }
    }

    private void Check()
    {
        Tally.Update(Game);
        if (Tally.Windows.ContainsKey(nameof(ErrorDialogModel)))
        {
            throw Game.Fail("The error dialog has opened");
        }

        _balances.Check();
    }

    /// <summary>Fails on anything that a stage or a window has left behind.</summary>
    private void CheckHall()
    {
        var windows = Gui.Facade.LoadedWindows.Select(window => window.Id.Name).ToList();
        var isRun = Game.Logic.State.ExplorerState.IsRun.Value;
        if (windows is not [nameof(LobbyModel)] || isRun || Game.Loop.Time.Scale != 1)
        {
            throw Game.Fail($"In the hall, windows: {string.Join(' ', windows)}; run open: {isRun}; time scale: {Game.Loop.Time.Scale}");
        }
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
