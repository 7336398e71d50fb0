/*
 * Fills the registry with the controllers for one kind of scene: the full set for a stage, or only
 * storage, animation and input for a lobby. LogicController calls one of the two configurations
 * when it is enabled, and both begin with the storage.
 */
using Client.Battle;
using Client.Hud;
using Client.Personages;
using CoreGameplay;
using Engine.Graphics;

namespace Client.Scenes;

/// <summary>Builds and registers the controllers of a scene. Only constructors run here; the entry point initializes them later.</summary>
public static class LogicConfiguration
{
    public static void BaseConfig()
    {
        var driver = LogicController.I;
        driver.Loop.Time.Scale = 1;
        var storage = RegisterStorage();

        // The environment controller turns the camera on again once the first room is set up.
        var camera = driver.Object.Scene.GetAll<Camera>().First(camera => camera.IsMain);
        // The constructor takes the camera's current size and height as the full view, so it must
        // run before anything zooms or moves the camera. First throws when the scene has no main
        // camera.
        var stageCamera = new StageCamera(camera);
        driver.RegisterIDisposable(stageCamera);
        storage.Set(camera);
        storage.Set(stageCamera);
        camera.Object.SetActive(false);

        IIC.Register<IAudioEngine>(new AudioEngine());
        IIC.Register<IAnimationController>(new AnimationController());
        IIC.Register<IEntryPoint>(new GameplayController());
        IIC.Register<IUIController>(new UIController());
        IIC.Register<IEnviromentControl>(new EnviromentController());
        IIC.Register<IUnitsControl>(new UnitsController());
        IIC.Register<IEnemyControl>(new EnemyController());
        IIC.Register<IBattleController>(new BattleController());
        IIC.Register<IInteractionControl>(new InteractionController());
        RegisterInput();
    }

    public static void LobbyConfig()
    {
        RegisterStorage();
        IIC.Register<IAnimationController>(new AnimationController());
        RegisterInput();
    }

    private static void RegisterInput()
    {
        IIC.Register<IInputController>(new InputController());
        IIC.Register<IInputProvider>(new TouchInputProvider());
    }

    /// <summary>
    /// Initialize adds the storage to the driver's disposal list, so LogicController.I must already
    /// be set. It gets there before the stage camera does.
    /// </summary>
    private static IngameStorage RegisterStorage()
    {
        var storage = new IngameStorage();
        IIC.Register<IRuntimeDataStorage>(storage);
        storage.Initialize();
        return storage;
    }
}
