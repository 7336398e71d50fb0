using Base;

namespace Client.Framework.App
{
    /// <summary>What a plugin does for the game.</summary>
    public enum ProviderType
    {
        Social = 1,
        Statistic = 2,
        Advertising = 3,
        Notification = 4,
    }

    /// <summary>Whose plugin it is.</summary>
    public enum PluginType
    {
        Firebase,
        AppsFlyer,
        Orvan,
        Google,
        Apple,
        Facebook,
        Korduml,
    }

    public enum AdvertisingPlatform
    {
        Ads,
    }

    public interface IPluginProvider : IDisposable;

    /// <summary>A provider that must get ready first; it calls back once.</summary>
    public interface IInitPluginProvider : IPluginProvider
    {
        void Init(Action<bool> onReady);
    }

    /// <summary>Starts a family of plugins; it calls back once.</summary>
    public interface IPluginInitializator
    {
        void Init(Action<bool> onReady);
    }

    public interface ISocialProvider : IPluginProvider
    {
        void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent);

        void Logout();

        void GetToken(Action<object?> onToken);
    }

    public interface INotificationProvider : IPluginProvider
    {
        /// <summary>Whether the player allows notifications.</summary>
        void GetStatus(Action<bool> onStatus);

        /// <summary>The answer is the number under which it can be cancelled.</summary>
        int SheduleNotification(NotificationData data);

        void CancelAllNotifications();

        void CancelNotification(int id);
    }

    public interface IAdvertisingProvider : IPluginProvider
    {
        AdvertisingPlatform Platform { get; }
    }

    /// <summary>Which plugins serve the game, by what they do.</summary>
    public interface IPluginCreate
    {
        IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; }

        PluginSettings Plugin { get; }
    }

    /// <summary>What the plugins themselves must know.</summary>
    public sealed class PluginSettings
    {
        [JsonName("notification")]
        public OrvanNotificationSettings Notification = new();
    }

    /// <summary>How the system names the game's notifications to the player.</summary>
    public sealed class OrvanNotificationSettings
    {
        [JsonName("id")]
        public string NotificationId = "";

        [JsonName("name")]
        public string NotificationName = "";

        [JsonName("description")]
        public string NotificationDescription = "";
    }

    public interface IPluginProviderFactory
    {
        IPluginCreate Settings { get; }

        IPluginProvider Create(ProviderType provider, PluginType type);

        IPluginInitializator GetInitalizator(PluginType type);
    }

    public interface IProviderFactory
    {
        /// <summary>All providers of a kind, such as <see cref="INotificationProvider"/>.</summary>
        IReadOnlyDictionary<PluginType, T?> Create<T>()
            where T : class, IPluginProvider;

        /// <summary>The first of them.</summary>
        (PluginType Plugin, T? Provider) CreateSingle<T>()
            where T : class, IPluginProvider;
    }
}

namespace Providers
{
    /// <summary>Statistics that a family of plugins gathers for itself.</summary>
    public interface IStatisticProvider : Client.Framework.App.IPluginProvider
    {
        void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters);
    }
}
