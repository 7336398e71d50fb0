using Client.Framework.App;
using Client.Framework.Resources;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Startup;

public interface ITutorialSettings
{
    bool ShowTutorial { get; }
}

/// <summary>Every address and path of a running game.</summary>
public sealed class InitSettings(GameLoop loop, CommonSettings settings, IBuildSettings build, string version)
    : ISenderSettings, ITutorialSettings, IResourcesSettings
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

    // Cached files are named by the URL's path, so the double slash in some URLs must stay.
    public string StaticMetaUrl => $"{settings.GetBaseUrl("data", Server)}{version}/config.json";

    public string StaticUrl => $"{settings.GetBaseUrl("data", Server)}{version}/content_{LocaleIndex}.zip";

    public string ResourcesPath => settings.GetBaseUrl("upload", Server) + "/bundles";

    public string BasePath => ResourcesPath + "/files";

    public string PathZip => GetPathZip(LocaleIndex);

    public string BuildPath => GetBuildPath(LocaleIndex);

    /// <summary>The player's own copy of the design data.</summary>
    public string GetPathZip(string locale) => DesignData.OwnPath(loop.Preferences.Folder, locale);

    /// <summary>The copy that shipped with the game.</summary>
    public string GetBuildPath(string locale) => DesignData.PackagedPath(loop.ContentFolder, locale);

    public void SaveVersion(string newVersion) => settings.SaveVersion(loop.Preferences, newVersion);
}
