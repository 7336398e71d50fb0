/*
 * Connects the game's login to the social network's SDK. Login makes sure there is a session, then
 * RequestUserInfo queries the profile and TakeUserInfo turns the JSON reply into Account and
 * AuthToken. Init must come before Login, because it sets the permissions to ask for.
 */
using System.Text.Json;
using Engine.Loop;

namespace Client.Framework.App;

/// <summary>Logs the player in to the social network and reads their name, picture and granted permissions.</summary>
public sealed class FacebookSocialProvider(ISocialSdk sdk) : ISocialProvider, IInitPluginProvider
{
    private const string UserInfoQuery = "me?fields=permissions,picture.width(64).height(64),name";

    private string[] _permissions = [];

    public bool IsLoggedIn => sdk.IsLoggedIn;

    public SocialPlayerData? Account { get; set; }

    public object? AuthToken { get; set; }

    public void Init(Action<bool> onReady)
    {
        _permissions = ["email, public_profile"];
        Account = null;
        sdk.Start(onReady);
    }

    public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent)
    {
        // A silent login never opens the SDK's login. It goes straight to the query, and a missing
        // session then shows as an error in the answer.
        if (sdk.IsLoggedIn || isSilent)
        {
            RequestUserInfo(onResult);
            return;
        }

        EngineLog.Log("FB: Logining");
        sdk.LogInWithReadPermissions(_permissions, () =>
        {
            // The SDK's callback carries no result, so the login state tells whether the player
            // got through.
            if (!sdk.IsLoggedIn)
            {
                onResult?.Invoke(false, null);
                return;
            }

            EngineLog.Log("FB: Logged in");
            EngineLog.Log("FB: Getting user info");
            RequestUserInfo(onResult);
        });
    }

    /// <summary>Forgets the account; the network's SDK stays logged in.</summary>
    public void Logout()
    {
        if (!sdk.IsLoggedIn)
        {
            EngineLog.Warning("User already logged out");
            return;
        }

        EngineLog.Log("Log out");
        Account = null;
    }

    public void GetToken(Action<object?>? onToken) => onToken?.Invoke(AuthToken);

    public void Dispose()
    {
    }

    /// <summary>
    /// Checks for an error first, then cancellation, then an empty reply. Null means that RawResult
    /// has text, which RequestUserInfo relies on.
    /// </summary>
    private static string? FindError(SocialAnswer answer) => answer switch
    {
        { Error.Length: > 0 } => "Failed to request user info " + answer.Error,
        { Cancelled: true } => "Request cancelled",
        { RawResult: null or "" } => "Empty response",
        _ => null,
    };

    private void RequestUserInfo(Action<bool, SocialPlayerData?>? onResult) => sdk.Get(UserInfoQuery, answer =>
    {
        // The reply is parsed only if FindError found nothing. Both methods return null for
        // success, so any text means failure.
        if ((FindError(answer) ?? TakeUserInfo(answer.RawResult!)) is { } error)
        {
            EngineLog.Log("FB: Getting user failed:" + error);
            // Drops the account of an earlier login, so a failed request does not leave old data
            // behind while the SDK is logged in.
            Logout();
            onResult?.Invoke(false, null);
            return;
        }

        EngineLog.Log("FB: Got user info");
        onResult?.Invoke(true, Account);
    });

    /// <summary>Returns null, or what is wrong with the reply.</summary>
    private string? TakeUserInfo(string reply)
    {
        try
        {
            // The web options ignore the case of property names, so "name" fills Name. A reply of
            // the JSON word null deserialises to null and is turned into the same kind of failure
            // as malformed text.
            var user = JsonSerializer.Deserialize<UserInfo>(reply, JsonSerializerOptions.Web) ?? throw new JsonException("The reply is null");
            // Keeps only what the player agreed to: with email granted and another permission
            // declined, the list holds just email. A reply without permissions gives an empty
            // list.
            var granted = user.Permissions?.Data?.Where(entry => entry.Status == "granted").Select(entry => entry.Permission) ?? [];
            // Set after parsing, so a malformed reply leaves the earlier token and account
            // untouched here.
            AuthToken = sdk.AccessToken;
            Account = new SocialPlayerData(user.Id, user.Name, user.Picture?.Data?.Url, [.. granted], sdk.AccessToken);
            return null;
        }
        catch (JsonException fault)
        {
            return fault.Message;
        }
    }

    private sealed record UserInfo(string? Id, string? Name, Wrapped<PictureInfo>? Picture, Wrapped<PermissionInfo[]>? Permissions);

    /// <summary>
    /// Matches the reply's shape, where the picture and the permissions each sit inside a "data"
    /// property.
    /// </summary>
    private sealed record Wrapped<T>(T? Data);

    private sealed record PictureInfo(string? Url);

    private sealed record PermissionInfo(string Permission, string? Status);
}
