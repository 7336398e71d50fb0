namespace Client.Framework.App;

/// <summary>Every login fails.</summary>
public sealed class DummySocialProvider : ISocialProvider
{
    public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent) => onResult?.Invoke(false, null);

    public void Logout()
    {
    }

    public void GetToken(Action<object?> onToken) => onToken(null);

    public void Dispose()
    {
    }
}
