using Base;

namespace Server;

public sealed record ServerOptions
{
    /// <summary>Holds accounts, saves, reports and uploaded logs.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The built content that players can fetch.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>The address to listen on. By default, other machines cannot reach the server.</summary>
    public string? Address { get; init; }

    /// <summary>The game version that the content was built for.</summary>
    public string Version { get; init; } = typeof(ServerOptions).Assembly.GetName().Version!.ToString(3);
}

/// <summary>The keys that the server and the game share.</summary>
internal sealed class SharedKeys
{
    [JsonName("signature_salt")]
    public string SignatureSalt = "";

    [JsonName("log_token")]
    public string LogToken = "";

    public static SharedKeys Read(string contentFolder) => Json.Read<SharedKeys>(File.ReadAllBytes(Path.Combine(contentFolder, "settings.json")))!;
}
