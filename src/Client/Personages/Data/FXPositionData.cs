using Engine.Objects;

namespace Client.Personages;

public enum FXPositionType
{
    Upper,
    Center,
    Bottom,
}

/// <summary>Defines where on a figure an effect is placed.</summary>
public sealed class FXPositionData : Component
{
    private readonly FXPositionType _position = FXPositionType.Center;

    public FXPositionType Position => _position;
}
