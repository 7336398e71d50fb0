namespace TurnBasedLogic.Core;

/// <summary>The clock and random source that the rules use. Tests and replays supply their own.</summary>
public sealed class HostEnvironment
{
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>
    /// Only for randomness that does not affect fairness; all other randomness comes from the seed in the player's state.
    /// </summary>
    public Random Random { get; init; } = Random.Shared;

    /// <summary>
    /// Whether previews draw random numbers, too, for a simulation that looks ahead. The game's previews don't: they would show a guess and
    /// consume the real game's random numbers.
    /// </summary>
    public bool HasRandomPreviews { get; set; }

    public string AppVersion { get; init; } = "1.0.0";

    /// <summary>UTC, in Unix seconds.</summary>
    public long Now => Clock.GetUtcNow().ToUnixTimeSeconds();
}
