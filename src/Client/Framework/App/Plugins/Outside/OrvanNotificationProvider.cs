/*
 * Turns notification requests into calls recorded through OutsideServices, announcing a channel
 * before the first notification that uses it.
 */
namespace Client.Framework.App;

/// <summary>Schedules notifications, each kind on a channel that the player can switch off separately.</summary>
public sealed class OrvanNotificationProvider(OrvanNotificationSettings settings) : INotificationProvider
{
    /// <summary>
    /// Ids already announced by this instance; cancelling leaves them here, so a channel is
    /// registered once.
    /// </summary>
    private readonly HashSet<string> _channels = [];
    private int _lastNumber;

    public void GetStatus(Action<bool> onStatus) => onStatus(true);

    public int SheduleNotification(NotificationData data)
    {
        // Add returns false for a known id: two notifications with id "a" give one registration
        // and two sends.
        if (_channels.Add(data.Id))
        {
            Record("RegisterNotificationChannel", ("id", data.Id), ("name", settings.NotificationName), ("description", settings.NotificationDescription));
        }

        Record("SendNotification", ("channel", data.Id), ("title", data.Header ?? ""), ("text", data.Message ?? ""), ("time", data.ShowTime));
        // Counts up from 1 per instance.
        return ++_lastNumber;
    }

    public void CancelAllNotifications() => Record(nameof(CancelAllNotifications));

    public void CancelNotification(int id) => Record(nameof(CancelNotification), ("id", id));

    public void Dispose() => Record("DeleteNotificationChannel", ("id", settings.NotificationId));

    private void Record(string name, params (string Name, object Value)[] arguments) => OutsideServices.Record(this, name, arguments);
}
