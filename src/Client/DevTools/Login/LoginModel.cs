using Client.Framework.App;
using Client.Framework.Windows;
using Client.Startup;
using Engine.Loop;
using Engine.Storage;
using RiziVuder.Data;

namespace Client.DevTools;

/// <summary>Lets a developer choose the server and the language, and erase the player, before the game starts.</summary>
public sealed class LoginModel : BaseWindowModel<LoginModel>
{
    private const string ServerKey = "Server";

    private PreferenceStore _preferences = null!;
    private DevBuildSettings _dev = null!;

    public bool IsRu { get; private set; }

    public bool IsOnline => _dev.IsLoadSettings;

    public ServerClientType Server => _dev.Server;

    [Inject]
    public void Init(GameLoop loop) => _preferences = loop.Preferences;

    /// <summary>Restores the server that was chosen last; before the first choice the settings keep their own.</summary>
    public void SetSettings(DevBuildSettings settings)
    {
        _dev = settings;
        IsRu = settings.LocaleIndex == "ru";
        SetServerType((ServerClientType)_preferences.GetNumber(ServerKey, (int)settings.Server));
    }

    public void SetServerType(ServerClientType serverType)
    {
        _dev.SetServerType(serverType);
        _preferences.SetNumber(ServerKey, (int)serverType);
    }

    /// <summary>Erases the chosen server's saved game and the account.</summary>
    public void ClearState()
    {
        _preferences.Delete($"state{_dev.Server}");
        _preferences.Delete("id");
        _preferences.Delete("secret");
        _preferences.DropCopies();
    }

    public void SetLocale(bool isRus)
    {
        IsRu = isRus;
        _dev.LocaleIndex = isRus ? "ru" : "en";
    }

    public void SetOnline(bool isOnline) => _dev.IsLoadSettings = isOnline;
}
