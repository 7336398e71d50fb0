namespace TurnBasedLogic.Core;

/// <summary>The kind of context that a journal, accessor or rule belongs to, and its host environment.</summary>
public sealed class LogicData(bool isServer, bool isEmulate, HostEnvironment? environment = null)
{
    public bool IsServer => isServer;

    public bool IsEmulate => isEmulate;

    public HostEnvironment Environment { get; } = environment ?? new();

    /// <summary>Whether the rules may draw random numbers.</summary>
    public bool IsRandom => !isEmulate || Environment.HasRandomPreviews;
}
