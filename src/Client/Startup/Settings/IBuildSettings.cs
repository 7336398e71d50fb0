/*
 * Answers which server, language, resource source and plugins a start uses, through one interface
 * with two implementations. The release one is fixed apart from the language and plugins handed
 * in, while the development one lets the server be switched and keeps a chosen language in the
 * preferences. InitSettings reads these values anew at each access, so a switch also changes the
 * addresses it builds.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Engine.Storage;
using RiziVuder.Data;

namespace Client.Startup;

/// <summary>For which server, language and purpose the game was built.</summary>
public interface IBuildSettings
{
    ServerClientType Server { get; }

    /// <summary>The server type as the logic sees it.</summary>
    ServerType ServerCondition { get; }

    /// <summary><c>ru</c> or <c>en</c>.</summary>
    string LocaleIndex { get; }

    LoadResourceType LoadResource { get; }

    IPluginCreate Plugins { get; }

    bool IsLoadSettings { get; }

    bool ShowTutorial { get; }
}

/// <summary>The settings of the release build.</summary>
public sealed class ProdBuildSettings(string systemLanguage, IPluginCreate plugins) : IBuildSettings
{
    public ServerClientType Server => ServerClientType.Prod;

    public ServerType ServerCondition => ServerType.Prod;

    /// <summary>
    /// The comparison is exact: "ru" gives ru, while "RU" or "de" gives en.
    /// </summary>
    public string LocaleIndex => systemLanguage == "ru" ? "ru" : "en";

    public LoadResourceType LoadResource => LoadResourceType.Cdn;

    public IPluginCreate Plugins => plugins;

    public bool IsLoadSettings => true;

    public bool ShowTutorial => true;
}

/// <summary>The settings of the development build: server and language can be chosen.</summary>
public sealed class DevBuildSettings(PreferenceStore preferences, string systemLanguage, IPluginCreate plugins) : IBuildSettings
{
    public ServerClientType Server { get; private set; } = ServerClientType.Dev;

    /// <summary>
    /// Worked out at each read, so it follows SetServerType. OldRelease counts as Release, and Dev
    /// reaches the default arm together with any value not listed.
    /// </summary>
    public ServerType ServerCondition => Server switch
    {
        ServerClientType.None => ServerType.None,
        ServerClientType.Prod => ServerType.Prod,
        ServerClientType.Release or ServerClientType.OldRelease => ServerType.Release,
        _ => ServerType.Dev,
    };

    public string LocaleIndex
    {
        // Until a choice is stored, the system language decides.
        get => preferences.GetText("locale", DefaultLanguage);
        set
        {
            preferences.SetText("locale", value);
            preferences.Flush();
        }
    }

    public string DefaultLanguage => systemLanguage == "ru" ? "ru" : "en";

    public LoadResourceType LoadResource { get; init; } = LoadResourceType.Cdn;

    public IPluginCreate Plugins => plugins;

    public bool IsLoadSettings { get; set; } = true;

    public bool ShowTutorial { get; set; } = true;

    public void SetServerType(ServerClientType type) => Server = type;
}
