namespace Statistic;

/// <summary>A value that the sender of an event does not know itself.</summary>
public enum TrackValue
{
    UserId,
    DeviceId,
    ClientTime,
    ServerTime,
    TimeZone,
}

/// <summary>An analytics event with its ordered parameters.</summary>
public sealed class StatEvent(string eventId)
{
    private readonly List<KeyValuePair<string, object>> _params = [];

    public string EventId => eventId;

    public IReadOnlyList<KeyValuePair<string, object>> Params => _params;

    /// <summary>Values that the system adds when it sends the event.</summary>
    public List<TrackValue> TrackValues { get; } = [];

    public StatEvent AddParam(string name, object value)
    {
        if (_params.Exists(param => param.Key == name))
        {
            throw new ArgumentException($"The event '{EventId}' has a '{name}' already", nameof(name));
        }

        _params.Add(new(name, value));
        return this;
    }

    public StatEvent AddTrackParam(TrackValue value)
    {
        TrackValues.Add(value);
        return this;
    }

    public override string ToString() =>
        $"id = {EventId}; Params = ({string.Join(", ", _params.Select(param => $"key = {param.Key} value = {param.Value}"))}); TrackValues = {string.Join(", ", TrackValues)}";
}
