using Client.Framework.App;

namespace Statistic;

/// <summary>A service that no desktop has: its events end here, where a listener can read them.</summary>
public abstract class OutsideStatisticProvider : IStatisticProvider
{
    public virtual void SendEvent(StatEvent statEvent) => Send(statEvent.EventId, statEvent);

    protected void Send(string name, StatEvent statEvent) =>
        OutsideServices.Record(this, name, statEvent.Params.Select(param => (param.Key, param.Value)));

    public void Dispose()
    {
    }
}

public sealed class AppsFlyerProvider : OutsideStatisticProvider;

public sealed class FirebaseProvider : OutsideStatisticProvider;

/// <summary>Has names of its own for what it wants to know of every game.</summary>
public sealed class FacebookProvider : OutsideStatisticProvider
{
    public override void SendEvent(StatEvent statEvent)
    {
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

public sealed class AppMetricaProvider : OutsideStatisticProvider;
