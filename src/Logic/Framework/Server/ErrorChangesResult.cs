namespace TurnBasedLogic.Core;

/// <summary>Aligns client and server change strings, up to where they match again after the first difference.</summary>
public readonly struct ErrorChangesResult
{
    public readonly Change[] Changes;

    public ErrorChangesResult(string[] clientDesc, string[] serverDesc)
    {
        var same = 0;
        while (same < clientDesc.Length && same < serverDesc.Length && clientDesc[same] == serverDesc[same])
        {
            same++;
        }

        var (client, server) = FindMeeting(clientDesc, serverDesc, same);
        var meeting = client < clientDesc.Length ? clientDesc[client..(client + 1)] : [];
        Changes =
        [
            .. clientDesc[..same].Select(change => new Change(change, null, true)),
            .. clientDesc[same..client].Select(change => new Change(change, null, false)),
            .. serverDesc[same..server].Select(change => new Change(null, change, false)),
            .. meeting.Select(change => new Change(change, null, true)),
        ];
    }

    public override string ToString() =>
        "ErrorChangesResult : client error changes: +, server error changes: -\n" + string.Join('\n', (object[])Changes);

    // Finds the first client entry that the server also has; if there is none, the lists differ to the end.
    private static (int Client, int Server) FindMeeting(string[] clientDesc, string[] serverDesc, int start)
    {
        for (var client = start; client < clientDesc.Length; client++)
        {
            var server = Array.IndexOf(serverDesc, clientDesc[client], start);
            if (server >= 0)
            {
                return (client, server);
            }
        }

        return (clientDesc.Length, serverDesc.Length);
    }

    /// <summary><see cref="Result"/> is true for a change that both sides have; its text is in <see cref="Client"/>.</summary>
    public sealed record Change(string? Client, string? Server, bool Result)
    {
        public override string ToString() => (Result, Client, Server) switch
        {
            (true, _, _) => Client!,
            (_, { Length: > 0 }, _) => "+" + Client,
            (_, _, { Length: > 0 }) => "-" + Server,
            _ => "",
        };
    }
}
