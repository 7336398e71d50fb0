/*
 * Stands in for the system's notifications: requests are logged, permission is reported as
 * granted, and scheduling is also recorded in OutsideServices.
 */
using Engine.Loop;

namespace Client.Framework.App;

public sealed class DummyNotificationProvider : INotificationProvider
{
    public void GetStatus(Action<bool> onStatus)
    {
        EngineLog.Log("Get notification status");
        onStatus(true);
    }

    public int SheduleNotification(NotificationData data)
    {
        EngineLog.Log($"Shedule notification at {data.ShowTime:u} Header: {data.Header} Message: {data.Message}");
        // Recorded under the notification's own id with the whole record as the value, since the
        // returned number is 0 for each one.
        OutsideServices.Record(this, nameof(SheduleNotification), (data.Id, data));
        return 0;
    }

    public void CancelAllNotifications() => EngineLog.Log("Cancel local notificationss");

    public void CancelNotification(int id) => EngineLog.Log($"Cancel notification id = {id}");

    public bool IsActiveInSystem() => true;

    public void ShowSystemSettings() => EngineLog.Log("Show system settings");

    public void Dispose()
    {
    }
}
