using Engine.Assets;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Templates;

/// <summary>A room's design record joined with the points of its drawing.</summary>
internal sealed record RoomLayout(IRoom Record, Place Place, PlacePoint Left, PlacePoint Right, List<PlacePoint> Path, List<ThingLayout> Things)
{
    /// <summary>How far the team's collider reaches to either side of its middle; see <c>stage-team.xml</c>.</summary>
    public const float TeamReach = 250;

    /// <summary>Where the travellers stand, from the team's middle; see <c>stage-team.xml</c>.</summary>
    public static readonly float[] TeamPlaces = [-250, 0, 250];

    /// <summary>The path ends at least this far from the ends of the room, so that the whole team stays in view.</summary>
    private const float PathMargin = 400;

    private static readonly string[] OwnPoints = ["left", "right", "path", "night"];

    public string Id => Record.OrvanId!;

    /// <summary>A dark room is not dimmed for a battle, because dark foes would be lost in it.</summary>
    public bool IsDark => Place.Points.Any(point => point.Name == "night");

    /// <summary>Points whose picture is a template that fills the air, such as <c>snowfall</c>.</summary>
    public IEnumerable<PlacePoint> Air => Place.Points.Where(point => point.Name == "air");

    /// <summary>The points at which the team can be placed.</summary>
    public IEnumerable<PlacePoint> Entries => Place.Points.Where(point => point.Picture == null && !OwnPoints.Contains(point.Name));

    /// <summary>Returns null, after reporting it, when the drawing lacks what every room needs.</summary>
    public static RoomLayout? Read(TemplateContext context, IRoom room)
    {
        var place = context.FindPlace(room.OrvanId!);
        var points = (place?.Points ?? []).ToLookup(point => point.Name);
        if (place == null || points["left"].FirstOrDefault() is not { } left || points["right"].FirstOrDefault() is not { } right || points["path"].Count() < 2)
        {
            context.Rules.Of("rooms", room.Id).Must(false, "orvan_id", $"art/places/{room.OrvanId}.svg needs the points 'left' and 'right' and at least two 'path' points");
            return null;
        }

        var path = points["path"].Select(point => point with { X = Math.Clamp(point.X, left.X + PathMargin, right.X - PathMargin) }).OrderBy(point => point.X);
        var things = context.Data.ExplorerStatic.Objects.Values.Where(thing => thing.RoomId == room.Id).Select(thing => ThingLayout.Read(context, place, thing));
        return new RoomLayout(room, place, left, right, [.. path], [.. things.OfType<ThingLayout>()]);
    }

    /// <summary>0 at the start of the path and 1 at its end.</summary>
    public float AlongPath(float x) => (x - Path[0].X) / (Path[^1].X - Path[0].X);

    /// <summary>Where the team stands when it is placed at the point.</summary>
    public float StandingX(PlacePoint entry) => Math.Clamp(entry.X, Path[0].X, Path[^1].X);
}
