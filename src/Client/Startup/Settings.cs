using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Engine.Loop;
using RiziVuder.Data;
using Systems.Common;

namespace Client.Startup;

/// <summary>What <c>content/settings.json</c> says of servers and keys.</summary>
public sealed class CommonSettings
{
    [JsonName("archive_password")]
    public string ArchivePassword = "";

    /// <summary>Shared with the server and never sent.</summary>
    [JsonName("signature_salt")]
    public string SignatureSalt = "";

    /// <summary>
    /// The address of each server, with <c>{0}</c> where <c>api</c>, <c>data</c> or <c>upload</c> belongs, and a stroke at the end.
    /// </summary>
    [JsonName("servers")]
    public Dictionary<ServerClientType, string> Data = [];

    /// <summary>Switches log channels off for whoever works on the game.</summary>
    [JsonName("log")]
    public Dictionary<LogSystemType, bool> Log = [];

    [JsonName("plugins")]
    public Dictionary<ProviderType, Dictionary<PluginType, PluginUse>> Plugins = [];

    [JsonName("plugin_settings")]
    public PluginSettings PluginSettings = new();

    public static CommonSettings Read(string contentFolder) =>
        Json.Read<CommonSettings>(File.ReadAllBytes(Path.Combine(contentFolder, "settings.json")))!;

    public string GetBaseUrl(string prefix, ServerClientType server) => string.Format(Data[server], prefix);

    public void SaveVersion(string version) => GameLoop.Current.Preferences.SetText("version", version + "/");
}

public enum PluginUse
{
    Real,
    Dummy,
}

/// <summary>The plugins of a build, in the order of the settings.</summary>
public sealed class PluginCreateSettings(CommonSettings settings) : IPluginCreate
{
    public IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; } = settings.Plugins.ToDictionary(
        role => role.Key,
        role => (IReadOnlyList<(PluginType, bool)>)[.. role.Value.Select(plugin => (plugin.Key, plugin.Value == PluginUse.Dummy))]);

    public PluginSettings Plugin => settings.PluginSettings;
}

/// <summary>For which server, language and purpose the game was built.</summary>
public interface IBuildSettings
{
    ServerClientType Server { get; }

    /// <summary>What the rules know of the server.</summary>
    ServerType ServerCondition { get; }

    /// <summary><c>ru</c> or <c>en</c>.</summary>
    string LocaleIndex { get; }

    LoadResourceType LoadResource { get; }

    IPluginCreate Plugins { get; }

    bool IsLoadSettings { get; }

    bool ShowTutorial { get; }
}

/// <summary>The game as players get it.</summary>
public sealed class ProdBuildSettings(string systemLanguage, IPluginCreate plugins) : IBuildSettings
{
    public ServerClientType Server => ServerClientType.Prod;

    public ServerType ServerCondition => ServerType.Prod;

    public string LocaleIndex => systemLanguage == "ru" ? "ru" : "en";

    public LoadResourceType LoadResource => LoadResourceType.Cdn;

    public IPluginCreate Plugins => plugins;

    public bool IsLoadSettings => true;

    public bool ShowTutorial => true;
}

/// <summary>The game as its developers start it: server and language can be chosen.</summary>
public sealed class DevBuildSettings(string systemLanguage, IPluginCreate plugins) : IBuildSettings
{
    private readonly LoadResourceType _loadResource = LoadResourceType.Editor;

    public ServerClientType Server { get; private set; } = ServerClientType.Dev;

    public ServerType ServerCondition => Server switch
    {
        ServerClientType.None => ServerType.None,
        ServerClientType.Prod => ServerType.Prod,
        ServerClientType.Release or ServerClientType.OldRelease => ServerType.Release,
        _ => ServerType.Dev,
    };

    public string LocaleIndex
    {
        get => GameLoop.Current.Preferences.GetText("locale", DefaultLanguage);
        set
        {
            GameLoop.Current.Preferences.SetText("locale", value);
            GameLoop.Current.Preferences.Flush();
        }
    }

    public string DefaultLanguage => systemLanguage == "ru" ? "ru" : "en";

    public LoadResourceType LoadResource => LogHandler.IsDevelopment ? _loadResource : LoadResourceType.Cdn;

    public IPluginCreate Plugins => plugins;

    public bool IsLoadSettings { get; set; } = true;

    public bool ShowTutorial { get; set; } = true;

    public void SetServerType(ServerClientType type) => Server = type;
}

public interface ITutorialSettings
{
    bool ShowTutorial { get; }
}

/// <summary>Every address and path of a running game.</summary>
public sealed class InitSettings(CommonSettings settings, IBuildSettings build, string version) : ISenderSettings, ITutorialSettings, IResourcesSettings
{
    public ServerClientType Server => build.Server;

    public ServerType ServerCondition => build.ServerCondition;

    public string LocaleIndex => build.LocaleIndex;

    public IPluginCreate Plugins => build.Plugins;

    public bool IsLoadSettings => build.IsLoadSettings;

    public bool ShowTutorial => build.ShowTutorial;

    public LoadResourceType LoadResource => build.LoadResource;

    public string ArchivePassword => settings.ArchivePassword;

    public string SignatureSalt => settings.SignatureSalt;

    public string Version => version;

    public string ApiUrl => settings.GetBaseUrl("api", Server);

    public int CountTryes => 3;

    // Addresses have been cached by their text for ever: the double stroke in some of them stays.
    public string StaticMetaUrl => $"{settings.GetBaseUrl("data", Server)}{version}/config.json";

    public string StaticUrl => $"{settings.GetBaseUrl("data", Server)}{version}/content_{LocaleIndex}.zip";

    public string ResourcesPath => settings.GetBaseUrl("upload", Server) + "/bundles";

    public string BasePath => ResourcesPath + "/files";

    public string PathZip => GetPathZip(LocaleIndex);

    public string BuildPath => GetBuildPath(LocaleIndex);

    /// <summary>The player's own copy of the design data.</summary>
    public static string GetPathZip(string locale) => DesignData.OwnPath(GameLoop.Current.Preferences.Folder, locale);

    /// <summary>The copy that came with the game.</summary>
    public static string GetBuildPath(string locale) => DesignData.PackagedPath(GameLoop.Current.ContentFolder, locale);

    public void SaveVersion(string newVersion) => settings.SaveVersion(newVersion);
}
