using Client.Scenes;

namespace Client.Personages;

/// <summary>A mob that appears and leaves where it stands.</summary>
public sealed class JianmingLogic : AbstractMob
{
    public override void Initialize(object data)
    {
        modules.Register<IMotionModule, JianminMotionModule>();
        base.Initialize(data);
    }
}

/// <summary>A mob that appears where it stands, but runs off like any other.</summary>
public sealed class JianmingAsurLogic : AbstractMob
{
    public override void Initialize(object data)
    {
        modules.Register<IMotionModule, JianminAsurMotionModule>();
        base.Initialize(data);
    }
}

public class JianminAsurMotionModule(CoroutineTaskManager taskManager, ModuleContainer container) : MobMotionModule(taskManager, container)
{
    public override void MoveToPosition(Action? callback = null) => EnterInPlace(callback);
}

public sealed class JianminMotionModule(CoroutineTaskManager taskManager, ModuleContainer container) : JianminAsurMotionModule(taskManager, container)
{
    public override void MoveFromPosition(Action? callback = null) => callback?.Invoke();
}
