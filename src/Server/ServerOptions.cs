using Base;

namespace Server;

public sealed record ServerOptions
{
    /// <summary>Holds accounts, saves, reports and uploaded logs.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The built content that players can fetch.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Where it listens. Unless it is told so, no other machine can reach it.</summary>
    public string? Address { get; init; }

    /// <summary>Of the game for which the content was built.</summary>
    public string Version { get; init; } = typeof(ServerOptions).Assembly.GetName().Version!.ToString(3);
}

/// <summary>What server and game must agree on.</summary>
internal sealed class SharedKeys
{
    [JsonName("signature_salt")]
    public string SignatureSalt = "";

    [JsonName("log_token")]
    public string LogToken = "";

    public static SharedKeys Read(string contentFolder) => Json.Read<SharedKeys>(File.ReadAllBytes(Path.Combine(contentFolder, "settings.json")))!;
}
