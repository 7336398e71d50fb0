using Engine.Loop;

namespace Client.Framework.App
{
    /// <summary>Makes providers that answer at once and do nothing.</summary>
    public static class DummyFactory
    {
        /// <summary>
        /// Each call returns a new instance. A value outside the four roles, such as 0, throws.
        /// </summary>
        public static IPluginProvider Create(ProviderType provider) => provider switch
        {
            ProviderType.Social => new DummySocialProvider(),
            ProviderType.Statistic => new Plugins.Dummy.DummyStatisticProvider(),
            ProviderType.Advertising => new DummyAdvertisingProvider(),
            ProviderType.Notification => new DummyNotificationProvider(),
            _ => throw new ArgumentOutOfRangeException(nameof(provider)),
        };
    }

    /// <summary>Every login fails.</summary>
    public sealed class DummySocialProvider : ISocialProvider
    {
        /// <summary>
        /// The result arrives before Login returns, and a null callback is allowed. A silent login
        /// is treated the same.
        /// </summary>
        public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent) => onResult?.Invoke(false, null);

        public void Logout()
        {
        }

        /// <summary>
        /// Unlike in Login, the callback is required here.
        /// </summary>
        public void GetToken(Action<object?> onToken) => onToken(null);

        public void Dispose()
        {
        }
    }

    public sealed class DummyAdvertisingProvider : IAdvertisingProvider
    {
        public AdvertisingPlatform Platform => AdvertisingPlatform.Ads;

        public void Dispose()
        {
        }
    }

    public sealed class DummyNotificationProvider : INotificationProvider
    {
        /// <summary>
        /// Always reports that notifications are allowed, so callers go on to schedule them.
        /// </summary>
        public void GetStatus(Action<bool> onStatus)
        {
            EngineLog.Log("Get notification status");
            onStatus(true);
        }

        public int SheduleNotification(NotificationData data)
        {
            EngineLog.Log($"Shedule notification at {data.ShowTime:u} Header: {data.Header} Message: {data.Message}");
            // Passes the notification's id as the argument name and the whole record as its value.
            OutsideServices.Tell(this, nameof(SheduleNotification), (data.Id, data));
            // The same number for every notification, so it does not identify one.
            return 0;
        }

        public void CancelAllNotifications() => EngineLog.Log("Cancel local notificationss");

        public void CancelNotification(int id) => EngineLog.Log($"Cancel notification id = {id}");

        public void Dispose()
        {
        }
    }
}

namespace Plugins.Dummy
{
    /// <summary>Discards every event.</summary>
    public sealed class DummyStatisticProvider : Providers.IStatisticProvider
    {
        /// <summary>
        /// Leaves the parameters unread, so a lazy sequence is not run.
        /// </summary>
        public void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters)
        {
        }

        public void Dispose()
        {
        }
    }
}
