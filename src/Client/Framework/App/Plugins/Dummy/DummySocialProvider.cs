/*
 * Answers logins and token requests at once from the settings for one plugin family.
 */
namespace Client.Framework.App;

/// <summary>Logs in to the account that its settings give, without any service.</summary>
public sealed class DummySocialProvider(DummySocialSettings settings, PluginType family) : ISocialProvider
{
    public bool IsLoggedIn => false;

    public SocialPlayerData? Account { get; private set; }

    public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent)
    {
        // The base settings return false here, so a login succeeds only with a subclass that
        // overrides GetIsAuth.
        if (!settings.GetIsAuth(family))
        {
            onResult?.Invoke(false, null);
            return;
        }

        // Id and token come from the settings; the name is fixed and the permissions are empty.
        Account = new SocialPlayerData(settings.GetUserId(family), "dummyName", "", [], settings.GetToken(family));
        onResult?.Invoke(true, Account);
    }

    public void Logout()
    {
    }

    public void GetToken(Action<object?>? onToken) => onToken?.Invoke(settings.GetToken(family));

    public void Dispose()
    {
    }
}
