using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Client.Scenes;

/// <summary>
/// Shows a template while its object is active and a moment longer. An action scene that fills the view needs it: without it, the room
/// would appear between the scene's end and the window that follows.
/// </summary>
public sealed class LastingPicture : Component
{
    private readonly Template _picture = null!;

    /// <summary>How long it stays after its object was deactivated.</summary>
    private readonly float _extraSeconds = 0.5f;
    private SceneObject? _shown;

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

    private IEnumerator<Wait?> Remove(SceneObject shown)
    {
        yield return Wait.Seconds(_extraSeconds);
        shown.Destroy();
    }
}
