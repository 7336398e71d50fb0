/*
 * Collects game events and passes them to the registered analytics providers. Callers build a
 * StatEvent and hand it to StatisticHandler, which forwards to the one installed IStatisticSystem
 * and throws when there is none. StatisticSystem fills in the requested TrackValues through
 * registered trackers, then gives the same event object to the chosen providers in the order they
 * were added. Install a system with Init, then add providers and trackers before sending.
 * Providers made by StatisticFactory either discard the event or hand its id and parameters to
 * OutsideServices.
 */
using Client.Framework.App;
using Engine.Loop;
using Statistic;
using Systems.Common;

namespace Statistic
{
    /// <summary>A value that the sender of an event does not know itself.</summary>
    public enum TrackValue
    {
        UserId,
        DeviceId,
        ClientTime,
        ServerTime,
        TimeZone,
    }

    public enum StatisticProviderType
    {
        Dummy,
        AppsFlyer,
        Firebase,
        Facebook,
        AppMetrica,
    }

    /// <summary>Something that happened in the game, with its parameters in their order.</summary>
    public sealed class StatEvent(string eventId)
    {
        /// <summary>
        /// A list keeps the order of adding; AddParam keeps the names unique.
        /// </summary>
        private readonly List<KeyValuePair<string, object>> _params = [];

        public string EventId => eventId;

        /// <summary>
        /// A live view: parameters that the system adds during a send show up here too.
        /// </summary>
        public IReadOnlyList<KeyValuePair<string, object>> Params => _params;

        /// <summary>What the system shall add when it sends the event.</summary>
        public List<TrackValue> TrackValues { get; } = [];

        /// <summary>
        /// Returns the event itself so that calls can be chained. A repeated name throws and leaves
        /// the first value in place: adding "level" 1 and then "level" 2 keeps 1.
        /// </summary>
        public StatEvent AddParam(string name, object value)
        {
            if (_params.Exists(param => param.Key == name))
            {
                throw new ArgumentException($"The event '{EventId}' has a '{name}' already", nameof(name));
            }

            _params.Add(new(name, value));
            return this;
        }

        /// <summary>
        /// Stores just the request; the value is looked up when the event is sent. Repeats are not
        /// filtered here.
        /// </summary>
        public StatEvent AddTrackParam(TrackValue value)
        {
            TrackValues.Add(value);
            return this;
        }

        public override string ToString() =>
            $"id = {EventId}; Params = ({string.Join(", ", _params.Select(param => $"key = {param.Key} value = {param.Value}"))}); TrackValues = {string.Join(", ", TrackValues)}";
    }

    /// <summary>
    /// Supplies one value, asked for at each send that requests it, with the parameter name to
    /// store it under.
    /// </summary>
    public interface ISingleTracker
    {
        TrackValue TrackValue { get; }

        (string Name, object Value) GetTrackValue();
    }

    public interface IMultyTracker
    {
        IReadOnlyList<TrackValue> TrackValues { get; }

        (string Name, object Value) GetTrackValue(TrackValue value);
    }

    /// <summary>Passes events on to one outside service.</summary>
    public interface IStatisticProvider : IPluginProvider
    {
        void SendEvent(StatEvent statEvent);
    }

    public interface IStatisticSystem : IDisposable
    {
        void AddStatisticSystem(IStatisticProvider provider);

        void SendEvent(StatEvent statEvent);

        /// <summary>Only to providers of exactly these classes.</summary>
        void SendEvent(StatEvent statEvent, IReadOnlyCollection<Type> toSystems);

        void RegisterTracker(IMultyTracker tracker);

        void RegisterTracker(ISingleTracker tracker);
    }

    /// <summary>Where the whole game sends its events.</summary>
    public static class StatisticHandler
    {
        private static IStatisticSystem? _system;

        /// <summary>
        /// Inside this class the name System means this property and not the namespace.
        /// </summary>
        private static IStatisticSystem System => _system ?? throw new InvalidOperationException("No statistic system was installed");

        /// <summary>Replaces the system; the one before is disposed.</summary>
        public static void Init(IStatisticSystem system)
        {
            // Disposes the old system first, so pass a new one: reinstalling the current
            // StatisticSystem would leave it without providers and trackers.
            Clear();
            _system = system;
        }

        public static void Clear()
        {
            _system?.Dispose();
            _system = null;
        }

        public static void AddStatisticSystem(IStatisticProvider provider) => System.AddStatisticSystem(provider);

        public static void Send(StatEvent statEvent) => SendEvent(statEvent);

        public static void SendEvent(StatEvent statEvent) => System.SendEvent(statEvent);

        public static void SendEvent(StatEvent statEvent, IReadOnlyCollection<Type> toSystems) => System.SendEvent(statEvent, toSystems);

        public static void RegisterTracker(IMultyTracker tracker) => System.RegisterTracker(tracker);

        public static void RegisterTracker(ISingleTracker tracker) => System.RegisterTracker(tracker);
    }

    public sealed class StatisticSystem : IStatisticSystem
    {
        private readonly List<IStatisticProvider> _providers = [];
        /// <summary>
        /// One source per value; a later registration replaces the earlier one.
        /// </summary>
        private readonly Dictionary<TrackValue, Func<(string Name, object Value)>> _trackers = [];

        /// <summary>
        /// The system owns the provider from here on and disposes it in Dispose. A provider added
        /// twice gets events twice.
        /// </summary>
        public void AddStatisticSystem(IStatisticProvider provider) => _providers.Add(provider);

        public void SendEvent(StatEvent statEvent) => Send(statEvent, _providers);

        /// <summary>
        /// The filter is lazy and runs after the tracked values were added, so an empty toSystems
        /// reaches nobody but still changes the event.
        /// </summary>
        public void SendEvent(StatEvent statEvent, IReadOnlyCollection<Type> toSystems) =>
            Send(statEvent, _providers.Where(provider => toSystems.Contains(provider.GetType())));

        public void RegisterTracker(ISingleTracker tracker) => _trackers[tracker.TrackValue] = tracker.GetTrackValue;

        public void RegisterTracker(IMultyTracker tracker)
        {
            foreach (var value in tracker.TrackValues)
            {
                // The loop variable is new in each pass, so each delegate asks for its own value.
                _trackers[value] = () => tracker.GetTrackValue(value);
            }
        }

        public void Dispose()
        {
            _providers.ForEach(provider => provider.Dispose());
            _providers.Clear();
            _trackers.Clear();
        }

        /// <summary>
        /// Writes the tracked values into the event itself. Sending the same event again makes
        /// AddParam throw if a tracker gives the same name as before, so build a new event for each
        /// send.
        /// </summary>
        private void Send(StatEvent statEvent, IEnumerable<IStatisticProvider> providers)
        {
            foreach (var value in statEvent.TrackValues)
            {
                if (_trackers.TryGetValue(value, out var track))
                {
                    var (name, tracked) = track();
                    statEvent.AddParam(name, tracked);
                }
                else
                {
                    // An unknown value is left out with a warning; the event still goes to the
                    // providers.
                    EngineLog.Warning($"no register TrackValue = {value}");
                }
            }

            foreach (var provider in providers)
            {
                provider.SendEvent(statEvent);
            }
        }
    }

    public static class StatisticFactory
    {
        public static IStatisticSystem CreateSystem() => new StatisticSystem();

        /// <summary>
        /// Development mode is tested first, so an undefined type yields a dummy there and throws
        /// otherwise.
        /// </summary>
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

    /// <summary>
    /// The empty subclasses differ in type alone, which is what toSystems compares.
    /// </summary>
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
