namespace Client.Framework.App;

/// <summary>Takes the place of the social network's program, which the desktop lacks: it starts without complaint, but nobody can log in.</summary>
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
