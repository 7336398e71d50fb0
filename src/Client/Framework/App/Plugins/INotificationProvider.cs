using Base;

namespace Client.Framework.App;

public interface INotificationProvider : IPluginProvider
{
    /// <summary>Whether the player allows notifications.</summary>
    void GetStatus(Action<bool> onStatus);

    /// <summary>Returns the id with which the notification can be cancelled.</summary>
    int SheduleNotification(NotificationData data);

    void CancelAllNotifications();

    void CancelNotification(int id);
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
