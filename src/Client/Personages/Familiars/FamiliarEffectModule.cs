using System.Numerics;
using Client.Scenes;
using Engine.Objects;

namespace Client.Personages;

/// <summary>A familiar's effects, including those of its change of form.</summary>
public interface IFamiliarEffectModule : IEffectModule
{
    /// <param name="time">The effect's lifetime in seconds; 0 when it is missing.</param>
    void PlayToChibi(out float time);

    /// <inheritdoc cref="PlayToChibi"/>
    void PlayFromChibi(out float time);
}

public class FamiliarEffectModule(CoroutineTaskManager taskManager, ModuleContainer container) : EffectModule(taskManager, container), IFamiliarEffectModule
{
    public const string FX_TO_MINI = "fx_FamiliarToChibi";
    public const string FX_FROM_MINI = "fx_FamiliarFromChibi";

    private readonly IFamiliarViewModule _view = container.Require<IFamiliarViewModule>();

    protected override SceneObject Root => _view.Instance;

    protected override string LogPrefix => "[Familiar/EffectModule]";

    public void PlayToChibi(out float time) => Play(FX_TO_MINI, _view.FamiliarPosition, out time);

    public void PlayFromChibi(out float time) => Play(FX_FROM_MINI, _view.ChibiPosition, out time);

    /// <summary>Plays an effect by name at a position in the familiar's root.</summary>
    public void Play(string id, Vector3 position, out float time)
    {
        if (Load(id) is not { } effect)
        {
            time = 0;
            return;
        }

        time = LifetimeOf(effect);
        _view.ChildToParentContainer(effect.Transform);
        effect.Transform.LocalPosition = position;
        effect.Object.Destroy(time);
    }

    protected override object? GetObjectById(string id) => _view.GetObjectById(id);

    protected override void PlayDeath()
    {
    }
}
