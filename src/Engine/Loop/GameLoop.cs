using Engine.Assets;
using Engine.Graphics;
using Engine.Input;
using Engine.Objects;
using Engine.Sound;
using Engine.Storage;

namespace Engine.Loop;

/// <summary>
/// Runs the game frame by frame on one thread. The window advances it with the clock, a test by hand.
/// </summary>
public sealed class GameLoop : IDisposable
{
    [ThreadStatic]
    private static GameLoop? _current;

    private readonly MainThread _mainThread = new();
    private readonly RoutineRunner _routines;
    private readonly CallbackList _input = new();
    private readonly CallbackList _physicsSteps = new();
    private readonly CallbackList _updates = new();
    private readonly CallbackList _lateUpdates = new();
    private readonly CallbackList _layouts = new();
    private readonly CallbackList _drawings = new();
    private readonly List<Task> _background = [];
    private double _physicsSeconds;

    public GameLoop()
    {
        _current = this;
        _routines = new RoutineRunner(Time);
        Idle = new IdleWork(Time);
        Scenes = new SceneManager(this);
        Input = new PlayerInput(this);
    }

    /// <summary>
    /// Raised with true when the player leaves the game for a while and with false on return. Real time gives the length of the
    /// absence.
    /// </summary>
    public event Action<bool>? Paused;

    public event Action<bool>? FocusChanged;

    /// <summary>Raised on shutdown; the last chance to save.</summary>
    public event Action<GameLoop>? Quitting;

    /// <summary>The loop that this thread made or advanced last; scene objects without a parent belong to it.</summary>
    public static GameLoop Current => _current ?? throw new InvalidOperationException("No game loop is running on this thread");

    public GameTime Time { get; } = new();

    public SceneManager Scenes { get; }

    public Contacts Contacts { get; } = new();

    public Screen Screen { get; } = new();

    /// <summary>Pointer and keyboard input.</summary>
    public PlayerInput Input { get; }

    /// <summary>The assets used by this loop's scenes; set once at start-up.</summary>
    public IAssets Assets
    {
        get => field ?? throw new InvalidOperationException("The loop's Assets have not been set");
        set;
    }

    /// <summary>The player's stored preferences; set once at start-up.</summary>
    public PreferenceStore Preferences
    {
        get => field ?? throw new InvalidOperationException("The loop's Preferences have not been set");
        set;
    }

    /// <summary>The folder of everything that was built from content; set once at the start.</summary>
    public string ContentFolder
    {
        get => field ?? throw new InvalidOperationException("The loop's content folder has not been set");
        set;
    }

    /// <summary>Coroutines started without a host end with this object.</summary>
    public SceneObject? Host { get; set; }

    /// <summary>The mixer for all sounds; it runs even without an audio device.</summary>
    public SoundMixer Sound { get; } = new();

    /// <summary>Work that is done ahead, while the player does nothing.</summary>
    public IdleWork Idle { get; }

    public bool HasQuit { get; private set; }

    public bool IsPaused => Time.IsPaused;

    /// <summary>Whether a task given to <see cref="Track"/> is still running. A hand-driven clock waits for it, so that no timeout fires.</summary>
    public bool HasBackgroundWork => _background.Exists(static task => !task.IsCompleted);

    internal bool IsAdvancing { get; private set; }

    internal ComponentCalls Components { get; } = new();

    /// <summary>Runs one frame. Exceptions are logged and the rest of the frame continues.</summary>
    public void Advance(double realSeconds)
    {
        if (IsAdvancing)
        {
            throw new InvalidOperationException("The loop was advanced from inside a frame");
        }

        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(_mainThread);
        (_current, IsAdvancing) = (this, true);
        try
        {
            RunFrame(realSeconds);
        }
        finally
        {
            IsAdvancing = false;
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    /// <summary>Runs an action between frames in the loop's context, so its async continuations resume on the loop.</summary>
    public void Enter(Action action)
    {
        var outer = SynchronizationContext.Current;
        _current = this;
        SynchronizationContext.SetSynchronizationContext(_mainThread);
        try
        {
            action();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    /// <summary>Runs the first step within the call. Without any <see cref="Host"/> the coroutine lives as long as the loop.</summary>
    public Routine Start(IEnumerator<Wait?> steps, SceneObject? host = null)
    {
        host ??= Host is { IsDestroyed: false } ? Host : null;
        ObjectDisposedException.ThrowIf(host is { IsDestroyed: true }, host!);
        return new Routine(_routines, steps, host);
    }

    /// <summary>Returns a task that completes at the point where a coroutine would resume.</summary>
    public Task After(Wait wait)
    {
        var done = new TaskCompletionSource();
        Start(Steps());
        return done.Task;

        IEnumerator<Wait?> Steps()
        {
            yield return wait;
            done.SetResult();
        }
    }

    /// <summary>Registers work on another thread that the game is waiting for, and returns the same task.</summary>
    public TTask Track<TTask>(TTask task)
        where TTask : Task
    {
        _background.RemoveAll(static one => one.IsCompleted);
        _background.Add(task);
        return task;
    }

    /// <summary>Calls back in the next frame. May be called from any thread.</summary>
    public void Post(Action callback) => _mainThread.Post(static action => ((Action)action!)(), callback);

    public IDisposable OnInput(Action callback) => _input.Add(callback);

    public IDisposable OnPhysicsStep(Action callback) => _physicsSteps.Add(callback);

    public IDisposable OnUpdate(Action callback) => _updates.Add(callback);

    public IDisposable OnLateUpdate(Action callback) => _lateUpdates.Add(callback);

    public IDisposable OnLayout(Action callback) => _layouts.Add(callback);

    public IDisposable OnDraw(Action callback) => _drawings.Add(callback);

    /// <summary>Ends the game after this frame.</summary>
    public void Quit() => HasQuit = true;

    /// <summary>Pauses game time. Real time, coroutines that wait for it and downloads continue.</summary>
    public void Pause(bool isPaused)
    {
        Time.IsPaused = isPaused;
        Raise(Paused, isPaused);
    }

    public void ChangeFocus(bool hasFocus) => Raise(FocusChanged, hasFocus);

    /// <summary>Ends the game: notifies subscribers, then destroys all scene objects.</summary>
    public void Dispose()
    {
        Raise(Quitting, this);
        Enter(Scenes.Close);
    }

    private void Raise<T>(Action<T>? listeners, T value) => Enter(() =>
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            EngineLog.Guard(() => listener(value));
        }
    });

    private void RunFrame(double realSeconds)
    {
        Time.Advance(realSeconds);
        Sound.Advance(realSeconds);
        _mainThread.BeginFrame();
        _input.Run();
        RunPhysics();
        Components.Start();
        Components.Update();
        _updates.Run();
        _mainThread.Run();
        _routines.RunFrame();
        Components.LateUpdate();
        _lateUpdates.Run();
        _layouts.Run();
        _drawings.Run();
        _routines.RunEndOfFrame();
        Idle.Run();
    }

    private void RunPhysics()
    {
        var delta = Time.Delta;
        _physicsSeconds += delta;
        for (Time.Delta = Time.PhysicsStep; _physicsSeconds > Time.PhysicsStep - 1e-6; _physicsSeconds -= Time.PhysicsStep)
        {
            Components.PhysicsStep();
            _physicsSteps.Run();
            Contacts.Update();
        }

        Time.Delta = delta;
    }
}
