namespace TurnBasedLogic.Core;

/// <summary>What kind of context a journal, an accessor or a rule serves.</summary>
public sealed class LogicData(bool isServer, bool isEmulate)
{
    public bool IsServer => isServer;

    public bool IsEmulate => isEmulate;
}
