namespace Client.Models;

public static class ActionExt
{
    /// <summary>Removes every subscriber from an event, whatever its arguments.</summary>
    public static void Unsubscribe<T>(ref T? subscribers)
        where T : Delegate => subscribers = null;
}
