using Engine.Loop;

namespace Client.Framework.App;

/// <summary>Without the service's own program nobody can log in.</summary>
public sealed class FacebookSocialProvider : ISocialProvider
{
    public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent)
    {
        EngineLog.Log("FB: Logining");
        onResult?.Invoke(false, null);
    }

    public void Logout() => EngineLog.Warning("User already logged out");

    public void GetToken(Action<object?> onToken) => onToken(null);

    public void Dispose()
    {
    }
}
