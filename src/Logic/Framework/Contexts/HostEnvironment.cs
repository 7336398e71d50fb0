namespace TurnBasedLogic.Core;

/// <summary>What rules must know of the world around them. A test or a replay brings its own.</summary>
public sealed class HostEnvironment
{
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>
    /// Only for chance that is not part of the game's fairness; all other chance comes from the seed in the player's state.
    /// </summary>
    public Random Random { get; init; } = Random.Shared;

    public string AppVersion { get; init; } = "1.0.0";

    /// <summary>UTC, in Unix seconds.</summary>
    public long Now => Clock.GetUtcNow().ToUnixTimeSeconds();
}
