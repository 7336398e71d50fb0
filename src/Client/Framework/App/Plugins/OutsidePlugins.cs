/*
 * Supplies notification, social and statistic providers, with initializators that report ready at
 * once. Notifications and statistics are handed to OutsideServices as a call name with named
 * arguments, while the social provider answers by itself and forwards nothing. The notification
 * provider alone keeps state: the channels it has announced and the last number it gave out.
 */
using Engine.Loop;

namespace Client.Framework.App;

/// <summary>Starts a family of plugins that has nothing to prepare.</summary>
public abstract class ReadyInitializator : IPluginInitializator
{
    public void Init(Action<bool> onReady) => onReady(true);
}

public sealed class OrvanFactory : ReadyInitializator;

public sealed class AppleFactory : ReadyInitializator;

public sealed class FacebookFactory : ReadyInitializator;

/// <summary>Plans notifications, each kind on a channel that the player can switch off by itself.</summary>
public sealed class OrvanNotificationProvider(OrvanNotificationSettings settings) : INotificationProvider
{
    /// <summary>
    /// Channel ids announced so far. Cancelling does not remove them, so an id is registered once
    /// per instance.
    /// </summary>
    private readonly HashSet<string> _channels = [];
    private int _lastNumber;

    public void GetStatus(Action<bool> onStatus) => onStatus(true);

    public int SheduleNotification(NotificationData data)
    {
        // Registers first because the send below refers to the channel by this id.
        if (_channels.Add(data.Id))
        {
            Tell("RegisterNotificationChannel", ("id", data.Id), ("name", settings.NotificationName), ("description", settings.NotificationDescription));
        }

        Tell("SendNotification", ("channel", data.Id), ("title", data.Header ?? ""), ("text", data.Message ?? ""), ("time", data.ShowTime));
        // The pre-increment makes 1 the first number returned.
        return ++_lastNumber;
    }

    public void CancelAllNotifications() => Tell(nameof(CancelAllNotifications));

    public void CancelNotification(int id) => Tell(nameof(CancelNotification), ("id", id));

    public void Dispose() => Tell("DeleteNotificationChannel", ("id", settings.NotificationId));

    private void Tell(string name, params (string Name, object Value)[] arguments) => OutsideServices.Tell(this, name, arguments);
}

/// <summary>Without the service's own program nobody can log in.</summary>
public sealed class FacebookSocialProvider : ISocialProvider
{
    /// <summary>
    /// Calls back before returning, with failure and no player data; a null callback is allowed.
    /// </summary>
    public void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent)
    {
        EngineLog.Log("FB: Logining");
        onResult?.Invoke(false, null);
    }

    public void Logout() => EngineLog.Warning("User already logged out");

    /// <summary>
    /// Answers at once with null, so callers must handle a missing token.
    /// </summary>
    public void GetToken(Action<object?> onToken) => onToken(null);

    public void Dispose()
    {
    }
}

public sealed class FacebookStatisticProvider : Providers.IStatisticProvider
{
    public void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters) => OutsideServices.Tell(this, eventId, parameters);

    public void Dispose()
    {
    }
}
