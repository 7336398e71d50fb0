/*
 * Turns analytics events into named calls on OutsideServices, with one provider class per service.
 * SendEvent takes the event id as the call name and passes the parameters through Translate, which
 * a subclass can override to fit its service. Some constructors record set-up calls as well, so a
 * listener must subscribe before the provider is created to see those.
 */
using System.Globalization;
using Client.Framework.App;
using Engine.Loop;

namespace Statistic;

/// <summary>Translates events for a service that the desktop lacks. Its calls end in <see cref="OutsideServices"/>.</summary>
public abstract class OutsideStatisticProvider : IStatisticProvider
{
    public virtual void SendEvent(StatEvent statEvent) => Send(statEvent.EventId, statEvent);

    public void Dispose()
    {
    }

    /// <summary>
    /// The invariant culture makes the text independent of the machine's settings: 1.5 becomes
    /// "1.5" even where a decimal comma is usual.
    /// </summary>
    protected static string ToText(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    /// <summary>Returns a parameter's value in the form that the service takes.</summary>
    protected virtual object Translate(object value) => value;

    /// <summary>
    /// The Select is lazy: with no subscriber the parameters are not translated at all.
    /// </summary>
    protected void Send(string name, StatEvent statEvent) =>
        OutsideServices.Record(this, name, statEvent.Params.Select(param => (param.Key, Translate(param.Value))));
}

public sealed class AppsFlyerProvider : OutsideStatisticProvider
{
    private const string PackageId = "lanternfolk";

    public AppsFlyerProvider(IAppsFlyerSettings settings)
    {
        OutsideServices.Record(this, "InitSdk", ("key", settings.AppsFlyerDevKey), ("package", PackageId));
        OutsideServices.Record(this, "StartSdk");
    }

    protected override object Translate(object value) => ToText(value);
}

public sealed class FirebaseProvider : OutsideStatisticProvider
{
    public const string Available = "Available";

    /// <param name="checkDependencies">Starts the service's check, which calls back with a status. Events are not held back meanwhile.</param>
    public FirebaseProvider(Action<Action<string>> checkDependencies) => checkDependencies(status =>
    {
        // A status other than "Available" is logged and skips the two set-up calls below.
        if (status != Available)
        {
            EngineLog.Error($"Could not resolve all Firebase dependencies: {status}");
            return;
        }

        OutsideServices.Record(this, "SetAnalyticsCollectionEnabled", ("enabled", true));
        OutsideServices.Record(this, "SetSessionTimeout", ("seconds", 30));
    });

    /// <summary>
    /// Floats widen to double and whole numbers to long. A ulong above 9223372036854775807 does not
    /// fit a long and becomes text, as do decimals and booleans.
    /// </summary>
    protected override object Translate(object value) => value switch
    {
        float or double => Convert.ToDouble(value),
        long or int or short or sbyte or uint or ushort or byte or (ulong and <= (ulong)long.MaxValue) => Convert.ToInt64(value),
        _ => ToText(value),
    };
}

/// <summary>Sends two events a second time under the names that the service has for them.</summary>
public sealed class FacebookProvider : OutsideStatisticProvider
{
    /// <summary>
    /// The outcome of the start is ignored, and events are not held back for it.
    /// </summary>
    public FacebookProvider(ISocialSdk sdk) => sdk.Start(_ => { });

    public override void SendEvent(StatEvent statEvent)
    {
        // Comes first, so a "purchase" is recorded under its own id and then as
        // "fb_mobile_purchase"; ids not listed below go out once.
        base.SendEvent(statEvent);
        switch (statEvent.EventId)
        {
            case "tutor_complete":
                Send("fb_mobile_tutorial_completion", statEvent);
                break;
            case "purchase":
                Send("fb_mobile_purchase", statEvent);
                break;
        }
    }
}

public sealed class AppMetricaProvider : OutsideStatisticProvider
{
    public AppMetricaProvider(IAppMetricaSettings settings)
    {
        OutsideServices.Record(
            this,
            "Activate",
            ("key", settings.Id),
            ("sessionTimeoutSeconds", 10),
            ("locationTracking", false),
            ("logs", true),
            ("handleFirstActivationAsUpdate", false),
            ("statisticsSending", true));
        OutsideServices.Record(this, "ResumeSession");
    }
}
