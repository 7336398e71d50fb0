using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Storage;
using Simulation;

namespace Harness;

/// <summary>What an <see cref="OffscreenGame"/> starts with.</summary>
public sealed record GameOptions(NamedPlayer Player = NamedPlayer.Midgame, string Language = "en")
{
    /// <summary>The window's size in pixels.</summary>
    public Vector2 Size { get; init; } = new(1920, 1080);

    public bool HasAcceptedTerms { get; init; } = true;

    /// <summary>Downloads all bundles right after the start, so that the harbour opens without the download prompt.</summary>
    public bool DownloadsBundles { get; init; } = Player == NamedPlayer.Late;

    /// <summary>As if started with <c>--develop yes</c>.</summary>
    public bool IsDevelopment { get; init; }

    /// <summary>The built content. By default it is complete, while the shipped game gets part of it from bundles.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    public string AppVersion { get; init; } = "1.0.0";

    /// <summary>Seeds the chance that is not stored in the player's state.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>Changes the saved state before the start, by commands (cheats included) or by playing on.</summary>
    public Action<ContentGame>? PrepareState { get; init; }

    /// <summary>Changes the built design data before the start.</summary>
    public Action<JsonNode>? PrepareDesign { get; init; }

    /// <summary>Changes the stored preferences before the first start.</summary>
    public Action<PreferenceStore>? PreparePreferences { get; init; }

    /// <summary>Receives the server's address and returns the one that the game uses instead.</summary>
    public Func<Uri, Uri>? Proxy { get; init; }
}
