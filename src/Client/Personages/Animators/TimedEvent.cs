namespace Client.Personages;

/// <summary>An entry of an animator's timeline, in seconds from its start.</summary>
public readonly record struct TimedEvent(float Time, Action? Action, bool ForceTurnOver = false);
