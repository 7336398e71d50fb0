/*
 * Holds the options for fetching and keeping bundles, either read from the "resources" section of
 * settings.json or set in code for development. The JSON reader fills the public fields of
 * ResourceSettings, and its properties pass them on under the names the interface asks for.
 * UseVersions and CheckValidateMd5 are fixed to true and cannot be changed from the file.
 */
using Base;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace Client.Framework.Resources;

/// <summary>How bundles are fetched and kept, as <c>content/settings.json</c> says.</summary>
public sealed class ResourceSettings : IResourceSettings
{
    [JsonName("open_seconds")]
    public int OpenSeconds = 30;

    [JsonName("low_bundles")]
    public bool IsLow;

    /// <summary>Speed thresholds, in KB per second, for each additional parallel download.</summary>
    [JsonName("stream_speeds")]
    public float[] Speeds = [0];

    [JsonName("tries")]
    public int Tries = 3;

    [JsonName("measure_seconds")]
    public float MeasureSeconds = 1;

    [JsonName("cache")]
    public string Cache = "Bundles";

    public int ReactiveLivetime => OpenSeconds;

    public bool IsLowBundles => IsLow;

    public bool UseVersions => true;

    public float[] StreamSpeeds => Speeds;

    public int MaxTries => Tries;

    public bool CheckValidateMd5 => true;

    public float CalculateMaxRequestsDeltaTime => MeasureSeconds;

    public string CachePath => Cache;

    /// <summary>
    /// Reads the file again at each call and returns a new object. A missing file raises an
    /// exception.
    /// </summary>
    public static ResourceSettings Read(string contentFolder) =>
        Json.Read<Settings>(File.ReadAllBytes(Path.Combine(contentFolder, "settings.json")))!.Resources;

    /// <summary>
    /// Mirrors the outermost level of the file, of which only this section is needed here.
    /// </summary>
    private sealed class Settings
    {
        [JsonName("resources")]
        public ResourceSettings Resources = new();
    }
}

/// <summary>Settings for development mode.</summary>
public sealed class DummyResourceSettings : IDummyResourceSettings
{
    public bool IsLowBundles { get; init; }

    public bool UseVersions { get; init; }

    public float Delay { get; init; }

    public bool IsCacheDisk { get; init; }

    public string BasePath { get; init; } = "";
}
