using Client.Explorer;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Client.Scenes;

/// <summary>
/// Shows a template while its object is active, and on until the cut scene is over. An action scene that fills the view needs it: without
/// it, the room would appear between the frames that follow.
/// </summary>
public sealed class LastingPicture : Component
{
    /// <summary>Time for the window that follows the cut scene to cover the picture.</summary>
    private const float ExtraSeconds = 0.5f;

    private readonly Template _picture = null!;
    private SceneObject? _shown;

    private static bool HasCutScene => IIC.Find<ICutSceneProvider>()?.HasCutScene == true;

    protected override void OnEnabled() => _shown = _picture.CreateApart();

    protected override void OnDisabled()
    {
        if (_shown is { } shown)
        {
            _shown = null;
            // Without an owner, so that it also ends when the stage is left.
            Object.Loop.Start(Remove(shown));
        }
    }

    private static IEnumerator<Wait?> Remove(SceneObject shown)
    {
        while (HasCutScene)
        {
            yield return Wait.NextFrame;
        }

        yield return Wait.Seconds(ExtraSeconds);
        shown.Destroy();
    }
}
