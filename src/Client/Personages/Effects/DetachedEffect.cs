using Engine.Objects;

namespace Client.Personages;

/// <summary>Detaches an effect from the character it was placed on, so that it keeps playing when the character is hidden.</summary>
public sealed class DetachedEffect : Component
{
    protected override void OnStarted() => Object.SetParent(null);
}
