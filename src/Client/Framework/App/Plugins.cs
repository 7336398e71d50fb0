/*
 * Chooses the plugins that serve the game, starts them and hands them out by role.
 * PluginCreator.Init takes a factory, and Build reads its settings, fills each role with real or
 * dummy providers, calls every Init and waits in a routine until all have answered. Only then does
 * the caller receive a Factory, which finds providers by their interface type. Dummy providers
 * answer inside the call, and a scheduled notification is also announced through OutsideServices.
 * NotificationData and the social data classes carry what the providers take and return.
 */
using Engine.Assets;
using Engine.Loop;
using Systems.Common;

namespace Client.Framework.App
{
    /// <summary>What a plugin does for the game.</summary>
    public enum ProviderType
    {
        /// <summary>
        /// Numbering starts at 1, so an unset value, 0, is no role and DummyFactory.Create rejects
        /// it.
        /// </summary>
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
        /// <summary>
        /// The builder counts the answer whether it is true or false, so a provider that fails to
        /// get ready must still call back.
        /// </summary>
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

    /// <summary>A message that the system shows at its time, also when the game is closed.</summary>
    public sealed record NotificationData(string Id, string? Header, string? Message, string? ShortDescription, DateTime ShowTime)
    {
        /// <summary>
        /// Collects the parts in any order; each setter replaces the earlier value and returns the
        /// same builder. Texts that are not set stay null.
        /// </summary>
        public sealed class Builder(string id)
        {
            private string? _header;
            private string? _message;
            private string? _shortDescription;
            /// <summary>
            /// Stays at DateTime.MinValue until one of the Show methods sets it.
            /// </summary>
            private DateTime _showTime;

            public Builder SetText(string message)
            {
                _message = message;
                return this;
            }

            public Builder SetHeader(string header)
            {
                _header = header;
                return this;
            }

            public Builder SetShortdescription(string text)
            {
                _shortDescription = text;
                return this;
            }

            /// <summary>Since 1970, UTC.</summary>
            public Builder ShowTimeMiliseconds(long ms) => ShowTime(DateTime.UnixEpoch.AddMilliseconds(ms));

            /// <summary>From now on.</summary>
            public Builder ShowDuration(long seconds) => ShowTime(DateTime.Now.AddSeconds(seconds));

            public Builder ShowTime(DateTime dateTime)
            {
                // The DateTime keeps its kind: ShowTimeMiliseconds passes a UTC time and
                // ShowDuration a local one. For example, 86400000 milliseconds become midnight UTC
                // on the second day of 1970.
                _showTime = dateTime;
                return this;
            }

            /// <summary>
            /// Copies the current values into a new record, so later changes to the builder do not
            /// touch notifications already built.
            /// </summary>
            public NotificationData Build() => new(id, _header, _message, _shortDescription, _showTime);
        }
    }

    public class SocialUserData(string? id, string? name, string? avatarUrl, Picture? avatar = null)
    {
        public string? Id => id;

        public string? Name => name;

        public string? AvatarUrl => avatarUrl;

        /// <summary>
        /// SocialPlayerData passes no picture to this class, so for a player this is null and only
        /// AvatarUrl can lead to one.
        /// </summary>
        public Picture? Avatar => avatar;

        public override string ToString() => $"Id = {Id} Name = {Name} Avatar Url = {AvatarUrl}";
    }

    public sealed class SocialPlayerData(string? id, string? name, string? avatarUrl, string[] permissions, string? authToken)
        : SocialUserData(id, name, avatarUrl)
    {
        /// <summary>
        /// Returns the array given to the constructor, not a copy, so a changed element shows up
        /// for everyone who holds it.
        /// </summary>
        public string[] Permissions => permissions;

        public string? AuthToken => authToken;

        // The token opens the player's account: it has no place in a text that may be logged.
        public override string ToString() => $"{base.ToString()} Permissions = {string.Join(", ", Permissions)}";
    }

    /// <summary>Which plugins serve the game, by what they do.</summary>
    public interface IPluginCreate
    {
        /// <summary>
        /// The builder reads this once per Build. A role may have an empty list, which still makes
        /// it known to the finished Factory.
        /// </summary>
        IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; }
    }

    public interface IPluginProviderFactory
    {
        IPluginCreate Settings { get; }

        /// <summary>
        /// Called only for plugins that are not emulated, and only outside development mode.
        /// </summary>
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

    /// <summary>No desktop has any of these services: whoever lists one must flag it as emulated.</summary>
    public sealed class PluginFactory(IPluginCreate settings) : IPluginProviderFactory
    {
        public IPluginCreate Settings => settings;

        public IPluginProvider Create(ProviderType provider, PluginType type) =>
            throw new ArgumentOutOfRangeException(nameof(type), type, $"No plugin serves as {provider} here");

        /// <summary>
        /// The builder asks for the initializator before the provider, so an entry not flagged as
        /// emulated ends Build here when development mode is off, and onReady is not called.
        /// </summary>
        public IPluginInitializator GetInitalizator(PluginType type) => throw new ArgumentOutOfRangeException(nameof(type), type, null);
    }

    public static class PluginCreator
    {
        public static Builder Init(IPluginProviderFactory factory) => new(factory);

        public sealed class Builder(IPluginProviderFactory factory)
        {
            /// <summary>
            /// Filled by Build and then passed to Factory as it is, without a copy.
            /// </summary>
            private readonly Dictionary<ProviderType, Dictionary<PluginType, IPluginProvider>> _providers = [];
            /// <summary>
            /// Keyed by plugin, so a family that serves several roles is started once. If Google
            /// serves both Social and Statistic, the second initializator replaces the first and
            /// one Init is called.
            /// </summary>
            private readonly Dictionary<PluginType, IPluginInitializator> _initializators = [];
            /// <summary>
            /// How many Init calls have not answered yet.
            /// </summary>
            private int _pending;

            /// <summary>Calls back when everything is ready: within this call if nothing has to be waited for.</summary>
            public void Build(Action<IProviderFactory> onReady)
            {
                foreach (var (provider, plugins) in factory.Settings.Plugins)
                {
                    // Creates the map before looking at the plugins, so a role listed with none
                    // gives an empty result later instead of a missing key.
                    _providers[provider] = [];
                    foreach (var (plugin, isEmulate) in plugins)
                    {
                        // Development mode overrides the flag and makes every provider a dummy, in
                        // which case no initializator is requested either. A plugin listed twice
                        // under one role keeps the later provider.
                        _providers[provider][plugin] = isEmulate || LogHandler.IsDevelopment ? DummyFactory.Create(provider) : Create(provider, plugin);
                    }
                }

                // Families come first in the list, then the providers that need preparation. This
                // orders only the start of the calls: a provider's Init may run before its family
                // has answered. ToList fixes the set, so its count and the calls below agree.
                var waiting = _initializators.Values.Select(one => (Action<Action<bool>>)one.Init)
                    .Concat(_providers.Values.SelectMany(map => map.Values).OfType<IInitPluginProvider>().Select(one => (Action<Action<bool>>)one.Init))
                    .ToList();
                // Must be set before the first call, because an Init may answer at once. With
                // three calls of which two answer immediately, the count goes from 3 to 1 and
                // Finish waits for the last.
                _pending = waiting.Count;
                // The result is ignored, so a failed start also counts as an answer. Each Init
                // must answer exactly once, since a second answer would stand in for one still
                // outstanding.
                waiting.ForEach(init => init(_ => _pending--));
                GameLoop.Current.Start(Finish(onReady));
            }

            private IPluginProvider Create(ProviderType provider, PluginType plugin)
            {
                _initializators[plugin] = factory.GetInitalizator(plugin);
                return factory.Create(provider, plugin);
            }

            private IEnumerator<Wait?> Finish(Action<IProviderFactory> onReady)
            {
                // With nothing outstanding the loop is skipped, and onReady runs in the routine's
                // first step without waiting for a frame.
                while (_pending > 0)
                {
                    yield return Wait.EndOfFrame;
                }

                onReady(new Factory(_providers));
            }
        }

        public sealed class Factory(IReadOnlyDictionary<ProviderType, Dictionary<PluginType, IPluginProvider>> providers) : IProviderFactory
        {
            /// <summary>
            /// Looked up by the exact interface type. A concrete class or a derived interface is
            /// not found and gives an empty result.
            /// </summary>
            private static readonly IReadOnlyDictionary<Type, ProviderType> Roles = new Dictionary<Type, ProviderType>
            {
                [typeof(ISocialProvider)] = ProviderType.Social,
                [typeof(Providers.IStatisticProvider)] = ProviderType.Statistic,
                [typeof(IAdvertisingProvider)] = ProviderType.Advertising,
                [typeof(INotificationProvider)] = ProviderType.Notification,
            };

            /// <summary>
            /// For a type in Roles, its role must be a key in the settings, because the indexer
            /// throws on a missing one. The cast leaves null for a provider that does not implement
            /// T. The result is a new dictionary, but the providers in it are shared between calls.
            /// </summary>
            public IReadOnlyDictionary<PluginType, T?> Create<T>()
                where T : class, IPluginProvider =>
                Roles.TryGetValue(typeof(T), out var role) ? providers[role].ToDictionary(pair => pair.Key, pair => pair.Value as T) : [];

            /// <summary>
            /// With no provider the result is the default tuple, whose Plugin is Firebase because
            /// that is value 0. Test Provider for null, not Plugin.
            /// </summary>
            public (PluginType Plugin, T? Provider) CreateSingle<T>()
                where T : class, IPluginProvider => Create<T>().Select(pair => (pair.Key, pair.Value)).FirstOrDefault();
        }
    }

    /// <summary>What the game asks of services that no desktop has. Whoever wants to know, such as a test, listens here.</summary>
    public static class OutsideServices
    {
        /// <summary>
        /// A static event keeps its listeners alive until they unsubscribe. They run inside the
        /// provider's call, so an exception from one reaches whoever called the provider.
        /// </summary>
        public static event Action<OutsideCall>? Called;

        /// <summary>
        /// Without a listener the arguments are not even enumerated. Otherwise they are copied into
        /// a list, so the record does not depend on the caller's sequence.
        /// </summary>
        internal static void Tell(IPluginProvider provider, string name, IEnumerable<KeyValuePair<string, object>> arguments) =>
            Called?.Invoke(new(provider, name, [.. arguments]));
    }

    public sealed record OutsideCall(IPluginProvider Provider, string Name, IReadOnlyList<KeyValuePair<string, object>> Arguments);

    /// <summary>Makes providers that answer at once and do nothing.</summary>
    public static class DummyFactory
    {
        /// <summary>
        /// Makes a new provider on each call, so two emulated plugins in one role do not share an
        /// instance.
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
        /// The callback runs before Login returns, so the caller must have its state ready
        /// beforehand.
        /// </summary>
        public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent) => onResult?.Invoke(false, null);

        public void Logout()
        {
        }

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
        public void GetStatus(Action<bool> onStatus)
        {
            EngineLog.Log("Get notification status");
            onStatus(true);
        }

        /// <summary>
        /// Every notification gets the number 0, so the result cannot tell two of them apart.
        /// </summary>
        public int SheduleNotification(NotificationData data)
        {
            EngineLog.Log($"Shedule notification at {data.ShowTime:u} Header: {data.Header} Message: {data.Message}");
            // The argument is named after the notification's id and holds the whole record, so a
            // listener can check the text and time.
            OutsideServices.Tell(this, nameof(SheduleNotification), [new(data.Id, data)]);
            return 0;
        }

        public void CancelAllNotifications() => EngineLog.Log("Cancel local notificationss");

        public void CancelNotification(int id) => EngineLog.Log($"Cancel notification id = {id}");

        public void Dispose()
        {
        }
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

namespace Plugins.Dummy
{
    /// <summary>Discards every event.</summary>
    public sealed class DummyStatisticProvider : Providers.IStatisticProvider
    {
        /// <summary>
        /// The parameters are never enumerated, so a lazy sequence passed here does not run.
        /// </summary>
        public void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters)
        {
        }

        public void Dispose()
        {
        }
    }
}
