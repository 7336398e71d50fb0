using RiziVuder.Logic;

namespace Client.Flow;

/// <summary>Refills stage tries and shop groups once per UTC day. The saved login time records which day has had its refill.</summary>
public static class DailyReset
{
    private const long SecondsPerDay = 24 * 60 * 60;

    /// <summary>UTC, in Unix seconds; 0 before the first login.</summary>
    public static long GetLastLoginTime(IClientLogicContext context) =>
        long.TryParse(context.State.PlayerState.LastLoginTime.Value, out var time) ? time : 0;

    public static long GetSecondsLeft(long now) => SecondsPerDay - (now % SecondsPerDay);

    /// <summary>Also when a player who has begun has lost the login time. A new player's day has just begun.</summary>
    public static bool IsDue(IClientLogicContext context, long now) =>
        context.State.PlayerState.Level.Value > 0 && GetLastLoginTime(context) / SecondsPerDay < now / SecondsPerDay;

    /// <summary>Stores the login time, with the refill if a new day has begun. Nothing may wait in between, or quitting would lose it.</summary>
    public static void StartSession(IClientLogicContext context, long now)
    {
        if (IsDue(context, now))
        {
            context.Commands.RefreshAllDaily();
            context.Commands.RefreshAllShopGroups();
        }

        context.Commands.StartSession();
    }
}
