namespace TurnBasedLogic.Contracts;

/// <summary>The record of one finished command.</summary>
public sealed class CommandData
{
    public string NameCommand = "";

    /// <summary>MD5 of the command's change strings; null if it changed nothing.</summary>
    public byte[]? StateHash;

    public byte[]? TimeHash;

    public object[] Args = [];

    public long Time;

    public bool HasStateChanges => StateHash != null;

    public bool HasTimeChanges => TimeHash != null;

    public override string ToString() =>
        $"Time: {Time}, NameCommand: {NameCommand}, Args: {string.Join(", ", Args)}, "
        + $"StateHash: [{Describe(StateHash)}], TimeHash: [{Describe(TimeHash)}]";

    private static string Describe(byte[]? hash) => hash == null ? "not changed" : string.Join(' ', hash);
}
