namespace Client.Framework.App;

/// <summary>Replaces the social network's SDK, which the desktop lacks: it initialises successfully, but every login fails.</summary>
public sealed class AbsentSocialSdk : ISocialSdk
{
    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn => false;

    public string? AccessToken => null;

    public void Init(Action onDone)
    {
        IsInitialized = true;
        onDone();
    }

    public void ActivateApp()
    {
    }

    public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action onDone) => onDone();

    public void Get(string query, Action<SocialAnswer> onAnswer) => onAnswer(new SocialAnswer(null, "There is no social service"));
}
