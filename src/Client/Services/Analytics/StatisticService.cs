/*
 * Subscribes to the changes of the action log on construction and turns each added or replaced
 * entry into analytics events until disposed. UpdateLog sends a common event, named after the
 * entry's type, to AppMetrica. An entry of type LogEvent can also go out under the names that the
 * static data lists for each provider.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic;
using Statistic;

namespace Client.Services;

/// <summary>Forwards each new entry of the player's action log to the analytics providers.</summary>
public sealed class StatisticService : IDisposable
{
    private readonly IClientLogicContext _context;
    private readonly IStatisticSystem _system;
    private readonly IDisposable _subscription;

    public StatisticService(IClientLogicContext context, IStatisticSystem system)
    {
        _context = context;
        _system = system;
        _subscription = context.State.LogState.Log.Changes.Subscribe(change =>
        {
            // After an upload the numbers begin again, and an entry can replace an older one.
            if (change.Kind is CollectionChangeKind.Add or CollectionChangeKind.Replace)
            {
                UpdateLog(change.Key, change.Value);
            }
        });
    }

    public void UpdateLog(int key, LogData entry)
    {
        var type = (UserLogType)(int)entry.Params["template_id"];
        var common = CreateEvent(UserLogTypeUtility.GetLabel(type), entry);
        _system.SendEvent(common, [typeof(AppMetricaProvider)]);
        LogUtility.Trace($"Send common event {common}", LogSystemType.SystemStatistic);
        // The type is tested first, so event_id is read only from entries of type LogEvent. Such
        // an entry can reach AppMetrica twice, under its type's label and under its own name.
        if (type != UserLogType.LogEvent || !_context.Static.LogStatic.Events.TryGetValue((int)entry.Params["event_id"], out var names))
        {
            return;
        }

        Send<FirebaseProvider>(names.FirebaseId, entry);
        Send<FacebookProvider>(names.FacebookId, entry);
        Send<AppMetricaProvider>(names.AppmetricaId, entry);
        Send<AppsFlyerProvider>(names.AppsFlyerId, entry);
    }

    public void Dispose() => _subscription.Dispose();

    private static StatEvent CreateEvent(string id, LogData entry)
    {
        var statEvent = new StatEvent(id);
        foreach (var (name, value) in entry.Params)
        {
            statEvent.AddParam(name, value);
        }

        return statEvent;
    }

    private void Send<TProvider>(string? id, LogData entry)
    {
        // A provider without a name for this event is skipped. The others each get a newly built
        // event with all the entry's parameters.
        if (!string.IsNullOrEmpty(id))
        {
            _system.SendEvent(CreateEvent(id, entry), [typeof(TProvider)]);
        }
    }
}
