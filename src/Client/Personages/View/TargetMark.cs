using Engine.Animation;
using Engine.Objects;

namespace Client.Personages;

/// <summary>The rings of a character or of a whole side that can be chosen.</summary>
public sealed class TargetMark : Component
{
    private readonly ClipPlayer _rings = null!;

    /// <summary>Draws the eye to the rings.</summary>
    public void Flash() => _rings.Play("flash");
}
