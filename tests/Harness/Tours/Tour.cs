using System.Numerics;
using System.Reflection;
using Client.Framework.Windows;

namespace Harness.Tours;

/// <summary>Plays routes through the game in one language and size. At each stop it checks the screen and can write a screenshot.</summary>
/// <param name="folder">Where the screenshots go; without it nothing is painted.</param>
public sealed class Tour(string language, Vector2 size, string? folder = null)
{
    public static readonly IReadOnlyList<string> Languages = ["ru", "en"];
    public static readonly IReadOnlyList<Vector2> Sizes = [new(1920, 1080), new(1280, 720), new(1024, 768), new(2560, 1080)];

    private const double SettleSeconds = 1.5;

    // Nothing is drawn while a screen settles, so longer frames save time.
    private const double SettleFrameSeconds = 0.05;

    private readonly List<string> _faults = [];
    private readonly HashSet<string> _stops = [];
    private TestPlayer? _player;
    private string _area = "";

    /// <summary>All routes, named like "Hall.Beginner" after their class and method.</summary>
    public static IEnumerable<(string Name, Action<Tour> Play)> Routes => typeof(Tour).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
        .Where(method => method.IsDefined(typeof(TourRouteAttribute)))
        .Select(method => (Name: $"{method.DeclaringType!.Name.Replace("Stops", "")}.{method.Name}", method.CreateDelegate<Action<Tour>>()))
        .OrderBy(route => route.Name, StringComparer.Ordinal);

    public IReadOnlyList<string> Faults => _faults;

    public int StopCount => _stops.Count;

    public TourCoverage Coverage { get; } = new();

    /// <summary>The player of the game that the route started last.</summary>
    public TestPlayer Player => _player ?? throw new InvalidOperationException("The route has not started a game");

    /// <summary>Plays every route, and reports the windows and rooms at which none of them stopped.</summary>
    public void PlayAll()
    {
        foreach (var (name, play) in Routes)
        {
            Play(name, play);
        }

        _faults.AddRange(Coverage.FindGaps());
    }

    /// <summary>Plays one route. A failed step or an error in the log becomes a fault and ends the route.</summary>
    public void Play(string name, Action<Tour> route)
    {
        _area = name.Split('.')[0].ToLowerInvariant();
        try
        {
            try
            {
                route(this);
            }
            finally
            {
                EndGame();
            }
        }
        catch (PlayFailedException failure)
        {
            _faults.Add($"{name}: {failure.Message}");
        }
    }

    /// <summary>Starts a game in the tour's language and size, in place of the route's earlier one.</summary>
    public TestPlayer Start(GameOptions options)
    {
        Launch(options).Game.WaitForStart();
        Coverage.ExpectRooms(Player.Game.Logic.Static.ExplorerStatic);
        return Player;
    }

    /// <summary>The same without waiting for the start-up.</summary>
    public TestPlayer Launch(GameOptions options)
    {
        EndGame();
        return _player = TestPlayer.Launch(options with { Language = language, Size = size });
    }

    /// <summary>Lets the screen settle, checks it and writes "AREA-NAME.png".</summary>
    /// <param name="allowed">Parts of fault lines that are intended at this stop.</param>
    public void Stop(string name, double seconds = SettleSeconds, params string[] allowed)
    {
        var stop = $"{_area}-{name}";
        if (!_stops.Add(stop))
        {
            throw new InvalidOperationException($"Two stops are named '{stop}'");
        }

        for (var frame = 0; frame < seconds / SettleFrameSeconds; frame++)
        {
            Player.Game.Step(SettleFrameSeconds);
        }

        if (folder != null)
        {
            Player.Screenshot(Path.Combine(folder, stop + ".png"), (int)size.X);
        }

        Coverage.Record(Player);
        _faults.AddRange(ScreenCheck.FindFaults(Player.Game).Where(fault => !allowed.Any(fault.Contains)).Select(fault => $"{stop}: {fault}"));
    }

    /// <summary>Clicks a control, stops at what it opens, and leaves by <paramref name="wayOut"/> unless that is null.</summary>
    public void Visit(string name, string control, string? wayOut = "close")
    {
        Player.Click(control);
        Stop(name);
        Leave(wayOut);
    }

    /// <summary>The same for a window that is hard to reach by pointer: opens it by its model.</summary>
    public void Visit<TModel>(string name, Action<TModel>? setData = null)
        where TModel : class, IWindowViewModel, new()
    {
        var window = Open<TModel>(handle => setData?.Invoke(handle.Model));
        Stop(name);
        Player.Game.Loop.Enter(() => window.Hide());
        Player.Wait(0.5);
    }

    /// <summary>Opens a window by its model, without stopping at it.</summary>
    public GuiServiceData<TModel> Open<TModel>(Action<GuiServiceData<TModel>>? setData = null)
        where TModel : class, IWindowViewModel, new()
    {
        var gui = Player.Game.Services.Resolve<IGuiService>();
        Player.WaitUntil(() => !gui.Logic.IsBlocked, "the windows to rest");
        GuiServiceData<TModel> window = null!;
        Player.Game.Loop.Enter(() =>
        {
            window = gui.GetData<TModel>();
            window.Show(_ => setData?.Invoke(window), skipLogic: true);
        });
        return window;
    }

    /// <summary>Clicks a control that closes a window, and waits for the window to go.</summary>
    public void Leave(string? wayOut = "close")
    {
        if (wayOut != null)
        {
            Player.Click(wayOut);
            Player.Wait(0.5);
        }
    }

    private void EndGame()
    {
        var player = _player;
        _player = null;
        player?.Dispose();
    }
}
