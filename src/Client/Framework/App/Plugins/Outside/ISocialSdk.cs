using Engine.Loop;

namespace Client.Framework.App;

/// <summary>The calls that the social and statistic providers make to the social network's SDK.</summary>
public interface ISocialSdk
{
    bool IsInitialized { get; }

    bool IsLoggedIn { get; }

    /// <summary>Grants access to the player's account: never log it.</summary>
    string? AccessToken { get; }

    void Init(Action onDone);

    void ActivateApp();

    void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action onDone);

    /// <summary>Sends a graph GET request.</summary>
    void Get(string query, Action<SocialAnswer> onAnswer);
}

public sealed record SocialAnswer(string? RawResult, string? Error = null, bool Cancelled = false);

public static class SocialSdkExtensions
{
    /// <summary>Initialises the SDK unless it is ready, activates the app, and reports whether that worked.</summary>
    public static void Start(this ISocialSdk sdk, Action<bool> onDone)
    {
        if (sdk.IsInitialized)
        {
            Finish();
        }
        else
        {
            sdk.Init(Finish);
        }

        void Finish()
        {
            if (sdk.IsInitialized)
            {
                sdk.ActivateApp();
                EngineLog.Log("FB: Initialized");
            }
            else
            {
                EngineLog.Error("FB: Failed to initialize");
            }

            onDone(sdk.IsInitialized);
        }
    }
}
