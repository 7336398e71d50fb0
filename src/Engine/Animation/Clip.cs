namespace Engine.Animation;

/// <summary>An animation: a set of tracks for each part, plus timed events.</summary>
public sealed class Clip
{
    /// <summary>The frame rate in which the design data expresses clip times.</summary>
    public const int FrameRate = 100;

    /// <summary>The part name that refers to the whole figure.</summary>
    public const string Whole = "all";

    private readonly Dictionary<string, PartMovement> _parts = [];
    private readonly List<ClipEvent> _events = [];

    public required string Name { get; init; }

    public required float Seconds { get; init; }

    public bool IsLooping { get; init; }

    /// <summary>The ground speed that matches the feet, in units per second.</summary>
    public float Speed { get; init; }

    /// <summary>Name of the clip that follows when this one has ended; empty: return to idle.</summary>
    public string Next { get; init; } = "";

    /// <summary>The last pose stays when this clip has ended.</summary>
    public bool Stays { get; init; }

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events => _events;

    public IEnumerable<string> Parts => _parts.Keys;

    public bool Moves(string part) => _parts.ContainsKey(part);

    /// <summary>A looping clip wraps around; any other clip holds its last pose.</summary>
    public PartPose At(string part, float time) => At(Find(part), time);

    internal PartMovement? Find(string part) => _parts.GetValueOrDefault(part);

    internal PartPose At(PartMovement? movement, float time)
    {
        if (movement == null)
        {
            return PartPose.Drawn;
        }

        return IsLooping
            ? movement.At(time - (MathF.Floor(time / Seconds) * Seconds), Seconds)
            : movement.At(Math.Clamp(time, 0, Seconds), 0);
    }

    internal void Set(string part, Channel channel, Track track)
    {
        if (!_parts.TryGetValue(part, out var movement))
        {
            _parts[part] = movement = new PartMovement();
        }

        movement.Tracks[(int)channel] = track;
    }

    internal void Add(ClipEvent moment)
    {
        var place = _events.FindIndex(other => other.Time > moment.Time);
        _events.Insert(place < 0 ? _events.Count : place, moment);
    }

    internal sealed class PartMovement
    {
        public Track?[] Tracks { get; } = new Track?[6];

        public PartPose At(float time, float loopSeconds)
        {
            return new PartPose(
                Value(Channel.Turn, 0), Value(Channel.X, 0), Value(Channel.Y, 0),
                Value(Channel.Wide, 1), Value(Channel.Tall, 1), Value(Channel.Fade, 1));

            float Value(Channel channel, float rest) => Tracks[(int)channel]?.At(time, rest, loopSeconds) ?? rest;
        }
    }
}

/// <param name="Name">The event name, with a value after "|" if it has one: "PlayAudio|step".</param>
public readonly record struct ClipEvent(float Time, string Name)
{
    public int Frame => (int)MathF.Round(Time * Clip.FrameRate);
}

public enum Channel
{
    Turn,
    X,
    Y,
    Wide,
    Tall,
    Fade,
}

/// <summary>How a part differs from its drawn pose. Turns are clockwise, and y grows downwards as in the drawing.</summary>
public readonly record struct PartPose(float Turn, float X, float Y, float Wide, float Tall, float Fade)
{
    public static PartPose Drawn { get; } = new(0, 0, 0, 1, 1, 1);

    public static PartPose Mix(in PartPose from, in PartPose to, float part) => new(
        float.Lerp(from.Turn, to.Turn, part), float.Lerp(from.X, to.X, part), float.Lerp(from.Y, to.Y, part),
        float.Lerp(from.Wide, to.Wide, part), float.Lerp(from.Tall, to.Tall, part), float.Lerp(from.Fade, to.Fade, part));
}
