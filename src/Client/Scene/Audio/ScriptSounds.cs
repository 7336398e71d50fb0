using Client.Framework.Resources;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Finds the sounds that design scripts name without a container.</summary>
internal static class ScriptSounds
{
    /// <summary>Looks in the stage's container, then the room's, then the HUD's. Returns the stage's for an unknown id, so that the engine reports it.</summary>
    public static SceneObject ContainerOf(string id)
    {
        var audio = IIC.Get<IAudioEngine>();
        var storage = IIC.Get<IRuntimeDataStorage>();
        var stage = storage.Get<CommonSceneData>().Object;
        if (stage.GetInChildren<AudioDefinitionContainer>() is { } sounds)
        {
            stage = sounds.Object;
            if (!sounds.IsInitialized)
            {
                sounds.Initialize(IIC.Get<IResourceService>(), audio);
            }
        }

        SceneObject?[] containers = [stage, IIC.Find<IEnviromentControl>()?.CurrentRoom?.Object, storage.Get<SceneObject>(Constants.UIRoot)];
        return Array.Find(containers, container => container != null && audio.Contains(id, container)) ?? stage;
    }
}
