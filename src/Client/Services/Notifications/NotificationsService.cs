using Client.Explorer;
using Client.Framework.App;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Services;

/// <summary>Plans and cancels the local notifications that scripts ask for, at most one per channel.</summary>
public sealed class NotificationsService : IImpactExecutor<IImpactPushOn>, IImpactExecutor<IImpactPushOff>, IDisposable
{
    private readonly IClientLogicContext _context;
    private readonly INotificationProvider _provider;

    /// <summary>The provider's identifiers by push id.</summary>
    private readonly Dictionary<int, int> _planned = [];

    /// <summary>Cancels what earlier runs have planned; the rules plan again as their scripts run.</summary>
    public NotificationsService(IClientLogicContext context, INotificationProvider provider)
    {
        _context = context;
        _provider = provider;
        provider.CancelAllNotifications();
        provider.GetStatus(context.Commands.SetNotificationStatus);
    }

    ImpactType IImpactExecutor<IImpactPushOn>.Id => ImpactType.ImpPushOn;

    ImpactType IImpactExecutor<IImpactPushOff>.Id => ImpactType.ImpPushOff;

    public void Execute(IImpactPushOn data)
    {
        Cancel(data.PushId);
        var seconds = (long)_context.Logic.GetStateFormula().Calculate(data.TimeFormula);
        var notification = new NotificationData.Builder($"channel_{data.PushId}")
            .SetText(data.Description ?? "")
            .ShowTimeMiliseconds(seconds * 1000)
            .Build();
        _planned[data.PushId] = _provider.SheduleNotification(notification);
    }

    public void Execute(IImpactPushOff data)
    {
        foreach (var pushId in data.PushIds.Values)
        {
            Cancel(pushId);
        }
    }

    /// <summary>The notifications stay planned on the device.</summary>
    public void Dispose() => _planned.Clear();

    private void Cancel(int pushId)
    {
        if (_planned.Remove(pushId, out var id))
        {
            _provider.CancelNotification(id);
        }
    }
}
