namespace TurnBasedLogic.Core;

/// <summary>What kind of context a journal, an accessor or a rule serves, and in which surroundings.</summary>
public sealed class LogicData(bool isServer, bool isEmulate, HostEnvironment? environment = null)
{
    public bool IsServer => isServer;

    public bool IsEmulate => isEmulate;

    public HostEnvironment Environment { get; } = environment ?? new();
}
