using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Client.Screens.Units;
using Client.Services;
using Engine.Animation;
using Engine.Loop;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Enters the hall, at start-up or from a stage.</summary>
/// <param name="needActivateImpact">Whether showing the hall's window runs its script.</param>
public sealed class LobbyInitalizer(bool needActivateImpact) : LevelInitializer
{
    public const string NameLevel = "Lobby";

    private IGachaModel _gacha = null!;
    private IChestsModel _chests = null!;

    [Inject]
    public void Init(IGachaModel gacha, IChestsModel chests)
    {
        _gacha = gacha;
        _chests = chests;
    }

    public override IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider)
    {
        yield return UnloadScene();
    }

    protected override IEnumerator<Wait?> InitializeLevel(
        InitializatorYieldData result, ICoroutineProvider provider, IDisposeInitializator? disposeInitializator)
    {
        // At start-up the loading window covers the change, and the start-up hides it itself.
        if (Gui.Logic.CurrentLoading == null)
        {
            yield return CloseCurtain();
        }

        SwitchToSharedCamera();
        if (disposeInitializator != null)
        {
            yield return Wait.For(disposeInitializator.DisposeLevel(provider));
        }

        StartLoadingScene(NameLevel);
        yield return WaitForScene();
        Scene.Activate(disableObjectsOnPreviousScene: true, enableObjectsOnCurrentScene: true);
        Scene.GetComponentsInChildren<AudioWidget>().ForEach(widget => widget.Init(Context));
        Scene.GetComponent<LobbyMusic>()?.Follow(Gui.Logic);

        yield return GuiProgressData.WaitForCallback(Gui.ClearCache);
        yield return ShowHall();
        Gui.CacheView<TransportModel>();
        _chests.RefreshDrops();
        _gacha.RefreshDrops();
        Stages.RefreshDrops();

        // The hall's script may open a run at the end of the frame. Then the curtain stays shut, and the stage takes it over.
        yield return Wait.EndOfFrame;
        if (!Context.State.ExplorerState.IsRun.Value && Curtain is { } curtain)
        {
            yield return Wait.For(curtain.HideAcync());
        }

        result.SetFinish(NameLevel);
    }

    // The curtain or the loading window covers the hall, so its fade-in would only be a delay.
    private Wait ShowHall()
    {
        var hall = Gui.GetData<LobbyModel>();
        var shown = hall.ShowAsync(null, skipLogic: !needActivateImpact);
        hall.View?.Object.Get<ClipPlayer>()?.Finish();
        return Wait.For(shown);
    }

    private void SwitchToSharedCamera()
    {
        Loop.Screen.MainCamera?.Object.Destroy();
        foreach (var root in Loop.Scenes.Active.Roots.ToList())
        {
            root.SetActive(false);
        }

        CameraService.Camera.Object.SetActive(true);
    }
}
