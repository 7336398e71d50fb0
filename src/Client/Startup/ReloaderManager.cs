/*
 * Builds the services container and task manager of a start-up, times its tasks, and tears
 * everything down for a reload. Create makes the instance on which the static methods act; before
 * it and after Close, Reload does nothing and Services is null. Task events fill the timing
 * report, and the end of the last task detaches the task manager and raises Started. A reload is a
 * coroutine spread over frames: it disposes, loads the first scene, then builds anew around the
 * same loop, platform and content.
 */
using Client.Framework.App;
using Engine.Loop;
using Engine.Objects;
using Systems.Contracts;
using Systems.Initialize;

namespace Client.Startup;

/// <summary>Runs the start-up, and can repeat it without exiting the game.</summary>
public sealed class ReloaderManager : IDisposable
{
    public const string FirstScene = "Entry";

    /// <summary>A start-up fails after this long without progress.</summary>
    private const int WatchdogSeconds = 30;

    private static ReloaderManager? _instance;

    private readonly GamePlatform _platform;
    private readonly GameContent _content;
    private readonly GameLoop _loop;
    /// <summary>
    /// When each unfinished task started. Emptied with the task manager, so a reload in
    /// mid-start-up leaves no entries behind.
    /// </summary>
    private readonly Dictionary<IInitTask, TimeSpan> _running = [];
    private ITaskManager? _taskManager;
    private InitObjectManager? _manager;
    private string _report = "";
    /// <summary>
    /// True from Reload until the new start-up is about to be built; further calls to Reload are
    /// ignored meanwhile.
    /// </summary>
    private bool _isReloading;

    private ReloaderManager(GameLoop loop, GamePlatform platform, GameContent content)
    {
        _loop = loop;
        _platform = platform;
        _content = content;
    }

    /// <summary>Raised at the end of each start-up.</summary>
    public static event Action? Started;

    public static bool Exist => _instance != null;

    /// <summary>The services created so far by the current start-up, for code that cannot use injection.</summary>
    public static IElementsManager? Services => _instance?._manager;

    public static void Create(GameLoop loop, GamePlatform platform, GameContent content)
    {
        _instance = new ReloaderManager(loop, platform, content);
        _instance.InitTaskManager();
    }

    /// <summary>Returns a new table of start-up tasks.</summary>
    public static IConditionData GetData() => new TaskDataCreator().GetData();

    /// <summary>Disposes every service, opens the first scene and restarts.</summary>
    public static void Reload()
    {
        if (_instance is { _isReloading: false } instance)
        {
            // Needs its own host, because the reload destroys those of the services.
            var carrier = new SceneObject("Reload");
            instance._loop.Scenes.Keep(carrier);
            instance._isReloading = true;
            instance._loop.Start(instance.AsyncReload(carrier), carrier);
        }
    }

    /// <summary>Ends the game.</summary>
    public static void Close()
    {
        _instance?.Dispose();
        _instance = null;
    }

    /// <summary>
    /// Stops the tasks before disposing the services they work with.
    /// </summary>
    public void Dispose()
    {
        StopTaskManager();
        _loop.Idle.Clear();
        _manager?.Dispose();
    }

    /// <summary>
    /// Counts from the system's start, so changing the clock does not distort the durations.
    /// </summary>
    private static TimeSpan Now => TimeSpan.FromMilliseconds(Environment.TickCount64);

    private void InitTaskManager()
    {
        // A new container for each start-up keeps services of the previous one out; only the
        // objects bound here carry over.
        var container = new InjectionContainer();
        container.Bind(_platform);
        container.Bind(_platform.Environment);
        container.Bind(_content);
        container.Bind(_loop);
        _manager = new InitObjectManager(container);
        _taskManager = InitializeCreator.GetTaskManager(GetData(), _manager, WatchdogSeconds);
        _taskManager.OnStartTask += OnStartTask;
        _taskManager.OnFinishTask += OnFinishTask;
        _taskManager.FinishAll += OnFinishAll;
    }

    private void StopTaskManager()
    {
        if (_taskManager is not { } manager)
        {
            return;
        }

        // Detached before Dispose, so that nothing raised during disposal reaches these handlers.
        manager.OnStartTask -= OnStartTask;
        manager.OnFinishTask -= OnFinishTask;
        manager.FinishAll -= OnFinishAll;
        manager.Dispose();
        _running.Clear();
    }

    private IEnumerator<Wait?> AsyncReload(SceneObject carrier)
    {
        Dispose();
        yield return Wait.EndOfFrame;
        _loop.Scenes.Load(FirstScene);
        yield return Wait.EndOfFrame;
        // Cleared before the rebuild, so that a reload requested during the new start-up is
        // accepted.
        _isReloading = false;
        InitTaskManager();
        // Comes last, because this coroutine runs on the carrier.
        carrier.Destroy();
    }

    private void OnStartTask(IInitTask task)
    {
        LogUtility.Info("Start init task: " + task.Id, LogSystemType.SystemInit);
        _running[task] = Now;
    }

    private void OnFinishTask(IInitTask task)
    {
        // Takes the start time and forgets the task in one step; a finish without a recorded start
        // is logged and left out of the report.
        if (!_running.Remove(task, out var start))
        {
            ErrorUtility.Error("Error", LogSystemType.Default);
            return;
        }

        // A task started at 5,000 ms and finished at 6,250 ms gives 1.25.
        var seconds = (Now - start).TotalSeconds;
        LogUtility.Info($"Finish init task: {task.Id} time = {seconds}", LogSystemType.SystemInit);
        _report += $"{task.Id} : {seconds}\n";
    }

    private void OnFinishAll()
    {
        LogUtility.Info("Finish init taskManager id = ", LogSystemType.SystemInit);
        LogUtility.Trace("Report: \n" + _report, LogSystemType.SystemInit);
        // Only the task manager stops here; the services live on, so listeners of Started can
        // still reach them.
        StopTaskManager();
        Started?.Invoke();
    }
}
