using Client.Framework.App;
using Statistic;
using Systems.Common;

namespace Statistic
{
    public enum StatisticProviderType
    {
        Dummy,
        AppsFlyer,
        Firebase,
        Facebook,
        AppMetrica,
    }

    public static class StatisticFactory
    {
        public static IStatisticSystem CreateSystem() => new StatisticSystem();

        public static IStatisticProvider Create(StatisticProviderType type) => LogHandler.IsDevelopment
            ? new System.Dummy.DummyStatisticProvider()
            : type switch
            {
                StatisticProviderType.Dummy => new System.Dummy.DummyStatisticProvider(),
                StatisticProviderType.AppsFlyer => new AppsFlyerProvider(),
                StatisticProviderType.Firebase => new FirebaseProvider(),
                StatisticProviderType.Facebook => new FacebookProvider(),
                StatisticProviderType.AppMetrica => new AppMetricaProvider(),
                _ => throw new ArgumentOutOfRangeException(nameof(type)),
            };
    }

    /// <summary>A service that no desktop has: its events end here, where a listener can read them.</summary>
    public abstract class OutsideStatisticProvider : IStatisticProvider
    {
        public void SendEvent(StatEvent statEvent) => OutsideServices.Tell(this, statEvent.EventId, statEvent.Params);

        public void Dispose()
        {
        }
    }

    public sealed class AppsFlyerProvider : OutsideStatisticProvider;

    public sealed class FirebaseProvider : OutsideStatisticProvider;

    public sealed class FacebookProvider : OutsideStatisticProvider;

    public sealed class AppMetricaProvider : OutsideStatisticProvider;
}

namespace System.Dummy
{
    /// <summary>Discards every event.</summary>
    public sealed class DummyStatisticProvider : IStatisticProvider
    {
        public void SendEvent(StatEvent statEvent)
        {
        }

        public void Dispose()
        {
        }
    }
}
