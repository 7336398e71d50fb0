using System.Numerics;
using Engine.Animation;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>A card that drops onto its line and swings out.</summary>
public sealed class PeggedCard : Component
{
    private const string DropClip = "drop";

    private readonly SceneObject _line = null!;
    private readonly SceneObject _tilted = null!;
    private readonly ClipPlayer _swing = null!;

    /// <param name="startsLine">The first card of a row draws the line for all of it.</param>
    public void Hang(float tiltDegrees, float delaySeconds, bool startsLine)
    {
        _line.SetActive(startsLine);
        _tilted.Transform.LocalEulerAngles = new Vector3(0, 0, tiltDegrees);
        _swing.Play(DropClip);
        _swing.Time = -delaySeconds;
    }
}
