namespace Engine.Assets;

/// <summary>A room or a map, in parallax layers.</summary>
/// <param name="Floor">Where the feet stand, above the lower edge of the view.</param>
/// <param name="Layers">From the farthest to the nearest.</param>
public sealed record Place(string Name, float Floor, IReadOnlyList<PlaceLayer> Layers)
{
    /// <summary>Where something stands or somebody comes in, in the order of the file.</summary>
    public IReadOnlyList<PlacePoint> Points { get; init; } = [];
}

/// <param name="Name">Also the end of its picture's name: <c>old-gate_isles</c>.</param>
/// <param name="Travel">How much faster than the ground it passes by, which stands still in the world: below 0 it is far, above 0 near.</param>
/// <param name="Clip">The clip of <c>clips/places.clips</c> that moves it around its pivot, if any.</param>
/// <param name="PivotX">From the upper left corner of the place, as in its drawing.</param>
public sealed record PlaceLayer(string Name, string Picture, float Travel, string? Clip = null, float PivotX = 0, float PivotY = 0);

/// <param name="Name">What stands there, or a part of the room itself: <c>left</c>, <c>path</c>.</param>
/// <param name="X">From the left edge of the place.</param>
/// <param name="Y">Above the lower edge of the view.</param>
/// <param name="Picture">The thing or figure that is seen there, if any.</param>
/// <param name="Width">Maps mark areas: this one reaches so far to the right of its lower left corner, and <paramref name="Height"/> up.</param>
public sealed record PlacePoint(string Name, float X, float Y, string? Picture, float Width = 0, float Height = 0);
