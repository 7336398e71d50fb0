/*
 * Checks the adapters for social login and statistics against a scripted SDK and a recording of
 * outgoing calls. FakeSdk answers synchronously, so a login is complete when the method returns
 * and its result can be read on the next line. Calls to outside services arrive through a static
 * event that the constructor subscribes to and Dispose leaves again. Besides results, several
 * tests compare the complete list of log lines, so an added or reworded message makes them fail.
 */
using Client.Framework.App;
using Statistic;

namespace Client.Tests.Framework.App;

public sealed class OutsideProviderTests : IDisposable
{
    /// <summary>
    /// Handed out by FakeSdk after a login and absent from Reply. Finding it in the account shows
    /// that it was taken from the SDK and not from the answer.
    /// </summary>
    private const string Token = "secret-token";
    /// <summary>
    /// The "friends" permission is declined on purpose: the account must list the two granted ones
    /// and leave it out.
    /// </summary>
    private const string Reply = """
        {"id":"7","name":"Osko","picture":{"data":{"url":"face.png"}},"permissions":{"data":[
            {"permission":"email","status":"granted"},{"permission":"friends","status":"declined"},{"permission":"public_profile","status":"granted"}]}}
        """;

    private readonly TestRun _run = new();
    private readonly List<OutsideCall> _calls = [];

    public OutsideProviderTests() => OutsideServices.Called += _calls.Add;

    private IEnumerable<string> Lines => _run.Log.Select(entry => entry.Text);

    public void Dispose()
    {
        // The event is static and would keep this instance alive and recording during later tests.
        // Creating the delegate again works, since two delegates with the same target and method
        // are equal.
        OutsideServices.Called -= _calls.Add;
        _run.End();
    }

    [Fact]
    public void AnInteractiveLoginReadsTheAccountAndNeverLogsTheToken()
    {
        var sdk = new FakeSdk { Answer = new(Reply) };
        var provider = new FacebookSocialProvider(sdk);
        SocialPlayerData? account = null;

        // Assert.True serves as the callback itself, so an initialization that reports false fails
        // the test at this point.
        provider.Init(Assert.True);
        provider.Login((_, player) => account = player, isSilent: false);

        // The permissions are passed as one joined string, so the expected list has a single
        // element and not two.
        Assert.Equal(["email, public_profile"], sdk.AskedPermissions);
        Assert.Equal(("7", "Osko", "face.png", Token), (account!.Id, account.Name, account.AvatarUrl, account.AuthToken));
        Assert.Equal(["email", "public_profile"], account.Permissions);
        // The complete log is compared, so a line that contained the token could not go unnoticed.
        Assert.Equal(["FB: Initialized", "FB: Logining", "FB: Logged in", "FB: Getting user info", "FB: Got user info"], Lines);
        provider.Logout();
        Assert.Null(provider.Account);
    }

    /// <summary>
    /// The cases show which reason wins: an error text comes before the cancelled flag, the flag
    /// comes before a usable reply, and an empty reply is reported when neither is present.
    /// </summary>
    [Theory]
    [InlineData(Reply, "offline", true, "Failed to request user info offline")]
    [InlineData(Reply, null, true, "Request cancelled")]
    [InlineData("", null, false, "Empty response")]
    public void AFailedSilentLoginSaysWhy(string reply, string? error, bool isCancelled, string reason)
    {
        var provider = new FacebookSocialProvider(new FakeSdk { Answer = new(reply, error, isCancelled) });
        (bool, SocialPlayerData?)? result = null;

        provider.Login((isDone, player) => result = (isDone, player), isSilent: true);

        Assert.Equal((false, null), result);
        Assert.Equal(["FB: Getting user failed:" + reason, "User already logged out"], Lines);
    }

    [Fact]
    public void ServicesThatFailToStartAreReported()
    {
        // FakeSdk calls back even when it cannot start, so the factory has to look at
        // IsInitialized to find out that it failed.
        new FacebookFactory(new FakeSdk { CanStart = false }).Init(Assert.False);
        // The check is passed in as a delegate that answers immediately with a status text, and
        // that text has to appear in the log.
        _ = new FirebaseProvider(onChecked => onChecked("UnavailableMissing"));

        Assert.Equal(["FB: Failed to initialize", "Could not resolve all Firebase dependencies: UnavailableMissing"], Lines);
        Assert.Empty(_calls);
    }

    [Fact]
    public void ADummyLoginSucceedsOnlyWithAnAccountInItsSettings()
    {
        new DummySocialProvider(new DummySocialSettings(), PluginType.Apple).Login((isDone, _) => Assert.False(isDone), isSilent: false);
        var provider = new DummySocialProvider(new KnownAccount(), PluginType.Apple);

        // A login without a callback is allowed, so the result is read from Account instead.
        provider.Login(null, isSilent: false);

        Assert.Equal(("Apple", "dummyName"), (provider.Account!.Id, provider.Account.Name));
    }

    /// <summary>
    /// AppsFlyer gets text. Firebase gets whole numbers as long, fractions as double and the rest
    /// as text: 9223372036854775807 still fits a long, while one more does not and is sent as a
    /// string. AppMetrica receives the value unchanged.
    /// </summary>
    [Theory]
    [InlineData(StatisticProviderType.AppsFlyer, true, "True")]
    [InlineData(StatisticProviderType.AppsFlyer, 12, "12")]
    [InlineData(StatisticProviderType.Firebase, true, "True")]
    [InlineData(StatisticProviderType.Firebase, 12, 12L)]
    [InlineData(StatisticProviderType.Firebase, 0.5f, 0.5)]
    [InlineData(StatisticProviderType.Firebase, 9223372036854775807UL, 9223372036854775807L)]
    [InlineData(StatisticProviderType.Firebase, 9223372036854775808UL, "9223372036854775808")]
    [InlineData(StatisticProviderType.AppMetrica, true, true)]
    public void EachServiceGetsValuesInItsOwnForm(StatisticProviderType type, object value, object sent)
    {
        var provider = StatisticFactory.Create(new StatisticSettings()).Create(type);
        // Creating the provider already makes two calls, so the event is looked for in the last
        // recorded call and not in the first.
        Assert.Equal(2, _calls.Count);

        provider.SendEvent(new StatEvent("login").AddParam("value", value));

        Assert.Equal(sent, _calls[^1].Arguments.Single().Value);
    }

    private sealed class KnownAccount : DummySocialSettings
    {
        public override bool GetIsAuth(PluginType family) => true;

        /// <summary>
        /// Uses the plugin's own name as the id, which is why the test expects "Apple".
        /// </summary>
        public override string GetUserId(PluginType family) => family.ToString();
    }

    /// <summary>
    /// Stands in for the SDK with a strict order of states: Init sets IsInitialized from CanStart,
    /// and a login sets IsLoggedIn, before which AccessToken is null. Each callback is invoked
    /// before the method returns.
    /// </summary>
    private sealed class FakeSdk : ISocialSdk
    {
        public bool CanStart { get; init; } = true;

        public SocialAnswer Answer { get; init; } = new(null);

        public IReadOnlyList<string> AskedPermissions { get; private set; } = [];

        public bool IsInitialized { get; private set; }

        public bool IsLoggedIn { get; private set; }

        public string? AccessToken => IsLoggedIn ? Token : null;

        public void Init(Action onDone)
        {
            IsInitialized = CanStart;
            onDone();
        }

        /// <summary>
        /// Fails the test if the provider activates the app before the SDK was initialized
        /// successfully.
        /// </summary>
        public void ActivateApp() => Assert.True(IsInitialized);

        public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action onDone)
        {
            AskedPermissions = permissions;
            IsLoggedIn = true;
            onDone();
        }

        /// <summary>
        /// Ignores the query and gives the scripted answer, so the tests do not check what was
        /// asked for.
        /// </summary>
        public void Get(string query, Action<SocialAnswer> onAnswer) => onAnswer(Answer);
    }
}
