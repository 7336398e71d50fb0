/*
 * Holds the services, the curtain and the scene that a level needs on its way in and out. A
 * derived initialiser calls StartLoadingScene, yields WaitForScene and only then reads Scene;
 * UnloadScene comes last, on the same instance. The load reports through a callback that fills two
 * fields, and the wait polls one of them.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Resource.Core;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>The base of the lobby and stage initialisers: each loads one scene while the curtain is closed.</summary>
public abstract class LevelInitializer : BaseInitializator
{
    private string _sceneName = "";
    /// <summary>
    /// Separate from the scene itself: if the load ends with null, the wait still ends, and Scene
    /// then throws with the scene's name instead of leaving the curtain shut for good.
    /// </summary>
    private bool _hasLoadEnded;
    private ISceneWrapper? _scene;

    protected GameLoop Loop { get; private set; } = null!;

    protected IResourceService Resources { get; private set; } = null!;

    protected IGuiService Gui { get; private set; } = null!;

    protected IClientLogicContext Context { get; private set; } = null!;

    protected IStagesModel Stages { get; private set; } = null!;

    /// <exception cref="ClientException">The scene failed to load.</exception>
    protected ISceneWrapper Scene => _scene ?? throw new ClientException($"The scene '{_sceneName}' cannot be loaded");

    /// <summary>The curtain's handle, if it is the loading window that is shown now.</summary>
    protected GuiServiceData<LoadingExploreModel>? Curtain => Gui.Logic.CurrentLoading as GuiServiceData<LoadingExploreModel>;

    /// <summary>
    /// The derived initialisers have their own Init with other parameters, which is an overload and
    /// doesn't replace this one.
    /// </summary>
    [Inject]
    public void Init(GameLoop loop, IResourceService resources, IGuiService gui, IClientLogicContext context, IStagesModel stages)
    {
        Loop = loop;
        Resources = resources;
        Gui = gui;
        Context = context;
        Stages = stages;
    }

    protected Wait CloseCurtain() => Wait.For(Gui.GetData<LoadingExploreModel>().ShowAsync(null, skipLogic: false));

    /// <summary>
    /// Meant for one call per instance: the flag is never reset, so after a second call
    /// WaitForScene would end at once with the earlier scene.
    /// </summary>
    protected void StartLoadingScene(string name)
    {
        _sceneName = name;
        Resources.LoadResource<ISceneWrapper>(name, scene =>
        {
            _scene = scene;
            _hasLoadEnded = true;
        });
    }

    protected Wait WaitForScene() => Wait.Until(() => _hasLoadEnded);

    protected Wait UnloadScene() => GuiProgressData.WaitForCallback(done => Scene.Unload(_ => done()));
}
