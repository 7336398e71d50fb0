/*
 * Takes analytics events from the game and distributes them to the registered providers.
 * StatisticHandler holds the one installed system and forwards to it; StatisticSystem keeps the
 * providers and the trackers. A send first asks the trackers for the values that the event
 * requests, then hands the completed event to the providers in turn. Init must come before the
 * forwarding calls, which throw without a system, while Clear does nothing when none is installed.
 */
using Client.Framework.App;
using Engine.Loop;

namespace Statistic;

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

    /// <summary>Sends the event only to providers of exactly these classes.</summary>
    void SendEvent(StatEvent statEvent, IReadOnlyCollection<Type> toSystems);

    void RegisterTracker(IMultyTracker tracker);

    void RegisterTracker(ISingleTracker tracker);
}

/// <summary>The global entry point for analytics events.</summary>
public static class StatisticHandler
{
    private static IStatisticSystem? _system;

    private static IStatisticSystem System => _system ?? throw new InvalidOperationException("No statistic system was installed");

    /// <summary>Replaces the system; the one before is disposed.</summary>
    public static void Init(IStatisticSystem system)
    {
        // Empties the old system before the new one takes its place, so the argument must not be
        // the system already installed.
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
    /// <summary>
    /// Owned by the system, in the order of adding; Dispose disposes them.
    /// </summary>
    private readonly List<IStatisticProvider> _providers = [];
    private readonly Dictionary<TrackValue, Func<(string Name, object Value)>> _trackers = [];

    public void AddStatisticSystem(IStatisticProvider provider) => _providers.Add(provider);

    public void SendEvent(StatEvent statEvent) => Send(statEvent, _providers);

    /// <summary>
    /// GetType is compared exactly, so a base class in toSystems matches nothing. An empty
    /// collection reaches nobody, yet tracked values are still added to the event.
    /// </summary>
    public void SendEvent(StatEvent statEvent, IReadOnlyCollection<Type> toSystems) =>
        Send(statEvent, _providers.Where(provider => toSystems.Contains(provider.GetType())));

    /// <summary>
    /// Stores the method and not its result, so the value is fetched anew at each send. A later
    /// tracker for the same value replaces this one.
    /// </summary>
    public void RegisterTracker(ISingleTracker tracker) => _trackers[tracker.TrackValue] = tracker.GetTrackValue;

    public void RegisterTracker(IMultyTracker tracker)
    {
        foreach (var value in tracker.TrackValues)
        {
            // Binds the value of this pass, so one tracker can serve several entries.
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
    /// Changes the event it is given: a second send of the same event fails in AddParam when a
    /// tracker repeats its parameter name.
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
                // The parameter is left out and the send goes on.
                EngineLog.Warning($"no register TrackValue = {value}");
            }
        }

        foreach (var provider in providers)
        {
            provider.SendEvent(statEvent);
        }
    }
}
