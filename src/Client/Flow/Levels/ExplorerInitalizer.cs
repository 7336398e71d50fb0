/*
 * Takes the player into a stage behind the closed curtain, and later cleans up after it.
 * InitializeLevel binds the facade to the run, lets the previous level dispose of itself, loads
 * the scene while the stage's art is being cached, and lifts the curtain once the team is placed.
 * DisposeLevel runs when the next level's initialiser calls it, and must be called on the instance
 * that loaded the scene, because the base class keeps the scene in a field.
 */
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Client.Scenes;
using Client.Screens.Explorer;
using Client.Screens.Units;
using Client.Startup;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Sound;
using Impacts;
using InitializeTask;
using Statistic;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Enters the stage of the run that the logic has just started.</summary>
/// <param name="roomId">Where the team starts, if not in the stage's first room.</param>
public sealed class ExplorerInitalizer(int? roomId = null) : LevelInitializer
{
    private ITransactionService _transaction = null!;
    private DropCalculator _drop = null!;
    private ExplorerFacade _api = null!;
    private ExecutorContainer _executors = null!;

    [Inject]
    public void Init(ITransactionService transaction, DropCalculator drop, ExplorerFacade api, ExecutorContainer executors)
    {
        _transaction = transaction;
        _drop = drop;
        _api = api;
        _executors = executors;
    }

    /// <summary>
    /// The shared camera is switched on before the stage's scene is unloaded, and the windows'
    /// canvas moves to it afterwards. MoveTeam is registered again here because BindFacade took it
    /// out; without it, a script in the hall couldn't start a run.
    /// </summary>
    public override IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider)
    {
        Resources.Downloader.ClearTempResources();
        CameraService.Camera.Object.SetActive(true);
        yield return UnloadScene();
        Context.Commands.PlayerLevelUp();
        SetWindowCamera(CameraService.Camera);
        Context.Logic.RegisterImpact(_executors.MoveTeam);
        SyncStateController.ForceUpdate();
        StartFirstDownload();
    }

    protected override IEnumerator<Wait?> InitializeLevel(
        InitializatorYieldData result, ICoroutineProvider provider, IDisposeInitializator? disposeInitializator)
    {
        Stages.SaveCurrent();
        // Its constructor records the player's level and units, so it is created before the stage
        // can add to them.
        var announcements = TryCheckUpdateScenario.Create(Context);
        // The lobby leaves the curtain shut when its script opens a run, and that curtain is used
        // again here. Curtain is also null while a loading window of another type is shown.
        if (Curtain == null)
        {
            yield return CloseCurtain();
        }

        BindFacade(announcements);
        // The stage's window is displacing the pier, which wipes the scene registry when it goes.
        yield return Wait.Until(() => IIC.Find<ITransportAPI>() == null);
        // The old scene goes only now, when the curtain hides the change.
        if (disposeInitializator != null)
        {
            yield return Wait.For(disposeInitializator.DisposeLevel(provider));
        }

        var stage = _api.ExplorerData.RoomData.CurrentStage!;
        StartLoadingScene(stage.OrvanId!);
        // Kept and awaited further down, so that caching the art can overlap with loading the
        // scene.
        var stageArt = _transaction.ExecuteAsync(new SetExplorerResourcesScenario(stage.Id));
        yield return WaitForScene();
        yield return GuiProgressData.WaitForCallback(CacheMusic);
        yield return Wait.For(stageArt);

        CameraService.Camera.Object.SetActive(false);
        Scene.Activate(disableObjectsOnPreviousScene: true, enableObjectsOnCurrentScene: true);
        // Awaited only after the windows are prepared, just before the canvas gets the stage's
        // camera.
        var teamPlaced = GuiProgressData.WaitForCallback(done => IIC.Get<IEntryPoint>().Entry(_api, done));
        StatisticHandler.Send(new StatEvent("start_stage").AddParam("stage_id", stage.Id));
        result.SetFinish(stage.OrvanId!);

        // The cache is cleared before the stage's windows are prepared; the other way round, the
        // clearing could throw them out again.
        yield return GuiProgressData.WaitForCallback(Gui.ClearCache);
        Gui.PrepareView<ActivationsModel>();
        Gui.PrepareView<ExplorerEndModel>();
        Gui.PrepareView<ExplorerResultModel>();
        SyncStateController.ForceUpdate();
        yield return teamPlaced;
        SetWindowCamera(Loop.Screen.MainCamera);
        if (Curtain is { } curtain)
        {
            yield return Wait.For(curtain.HideAcync());
        }
    }

    private void BindFacade(IBaseYieldScenario announcements)
    {
        _drop.Refresh((UXData)_api.UXData);
        // On a stage, the scene moves the team itself.
        _api.RegisterProvider.UnregisterImpact(_executors.MoveTeam.Id);
        _api.Init(announcements);
        // Without a room id, the current room stays as Init left it.
        if (roomId is { } room)
        {
            _api.ExplorerData.SetCurrentRoom(room);
        }
    }

    /// <summary>
    /// Needs the loaded scene, since it reads the music from the scene's rooms. Rooms may share a
    /// clip, so repeats are dropped before the request.
    /// </summary>
    private void CacheMusic(Action done)
    {
        var clips = Scene.GetComponentsInChildren<RoomData>()
            .SelectMany(room => room.Music.InBattleMusic.AudioClipRefs.Concat(room.Music.OutBattleMusic.AudioClipRefs))
            .Select(clip => clip.Value);
        Resources.Downloader.CacheTempResources<SoundClip>(clips.Distinct(), done);
    }

    private void SetWindowCamera(Camera? camera) => Gui.Logic.Root.Object.Get<UiCanvas>()!.Camera = camera;

    /// <summary>
    /// Starts the full download the first time a stage is left. The key says that a stage has been
    /// left, not that the download has ended: it is saved before the download starts, and later
    /// calls stop at the check.
    /// </summary>
    private void StartFirstDownload()
    {
        if (Loop.Preferences.Has(CacheResourcesTask.HasLeftStageKey))
        {
            return;
        }

        Loop.Preferences.SetNumber(CacheResourcesTask.HasLeftStageKey, 1);
        Loop.Preferences.Flush();
        Resources.DownloadAll(needed: false);
    }
}
