using Base;
using Client.Framework.App;
using Engine.Storage;
using RiziVuder.Data;

namespace Client.Startup;

/// <summary>The server and key settings from <c>content/settings.json</c>.</summary>
public sealed class CommonSettings
{
    [JsonName("archive_password")]
    public string ArchivePassword = "";

    /// <summary>Shared with the server and never sent.</summary>
    [JsonName("signature_salt")]
    public string SignatureSalt = "";

    /// <summary>The host of the chat service that takes logs; empty for the game's own server.</summary>
    [JsonName("log_address")]
    public string LogAddress = "";

    /// <summary>Must never be logged. Without it no log is uploaded.</summary>
    [JsonName("log_token")]
    public string LogToken = "";

    [JsonName("log_channel")]
    public string LogChannel = "";

    /// <summary>
    /// The address of each server, with <c>{0}</c> where <c>api</c>, <c>data</c> or <c>upload</c> belongs, and a trailing slash.
    /// </summary>
    [JsonName("servers")]
    public Dictionary<ServerClientType, string> Data = [];

    /// <summary>Switches log channels off during development.</summary>
    [JsonName("log")]
    public Dictionary<LogSystemType, bool> Log = [];

    /// <summary>The address of the page that offers the game; no link is offered if it is empty.</summary>
    [JsonName("store_page")]
    public string StorePage = "";

    /// <summary>The mail address of the support; no link is offered if it is empty.</summary>
    [JsonName("support_mail")]
    public string SupportMail = "";

    [JsonName("plugins")]
    public Dictionary<ProviderType, Dictionary<PluginType, PluginUse>> Plugins = [];

    [JsonName("statistics")]
    public Statistic.StatisticSettings Statistics = new();

    [JsonName("plugin_settings")]
    public PluginSettings PluginSettings = new();

    public static CommonSettings Read(string contentFolder) =>
        Json.Read<CommonSettings>(File.ReadAllBytes(Path.Combine(contentFolder, "settings.json")))!;

    public string GetBaseUrl(string prefix, ServerClientType server) => string.Format(Data[server], prefix);

    public void SaveVersion(PreferenceStore preferences, string version) => preferences.SetText("version", version + "/");
}
