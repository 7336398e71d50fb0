using Client.Services;
using TurnBasedLogic.Core;

namespace Client.Startup;

/// <summary>Information about the host program and the machine. It survives reloads.</summary>
public sealed class GamePlatform
{
    /// <summary>The system's language, as <c>ru</c>.</summary>
    public string Language { get; init; } = "en";

    public HostEnvironment Environment { get; init; } = new();

    /// <summary>The address of the server that the program has started itself, for a game whose settings name none.</summary>
    public Task<Uri>? OwnServer { get; init; }

    /// <summary>The design data for the first start, if the program has begun to read them before there was a window.</summary>
    public Task<DesignData>? DesignData { get; set; }

    public INetwork Network { get; init; } = new HttpNetwork();

    public Notices Notices { get; } = new();

    /// <summary>Whether a command has failed, so the next start continues from the last saved state.</summary>
    internal bool HasCommandFailed { get; set; }
}
