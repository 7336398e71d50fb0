namespace Harness;

/// <summary>The wall clock of an off-screen game. It moves with the frames, and when a test sets it forward.</summary>
public sealed class ManualClock(long unixSeconds) : TimeProvider
{
    private DateTimeOffset _now = DateTimeOffset.FromUnixTimeSeconds(unixSeconds);

    public override DateTimeOffset GetUtcNow() => _now;

    public void Advance(TimeSpan time) => _now += time;

    /// <summary>Moves on to the given number of seconds before the next UTC midnight.</summary>
    public void AdvanceToMidnight(double secondsBefore = 0) =>
        _now = new DateTimeOffset(_now.UtcDateTime.Date.AddDays(1), TimeSpan.Zero).AddSeconds(-secondsBefore);
}
