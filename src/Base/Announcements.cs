using System.Runtime.ExceptionServices;

namespace Base;

/// <summary>Has values in its queue for its observers.</summary>
internal interface IAnnouncement
{
    void Tell();
}

/// <summary>
/// One change that several announcements tell of. All of them queue it first: an observer that writes again, while it is told, would
/// otherwise be overtaken by what it reacts to.
/// </summary>
internal static class Announcements
{
    public static void Tell(params ReadOnlySpan<IAnnouncement?> announcements)
    {
        List<Exception>? failures = null;
        foreach (var announcement in announcements)
        {
            try
            {
                announcement?.Tell();
            }
            catch (Exception failure)
            {
                (failures ??= []).Add(failure);
            }
        }

        if (failures != null)
        {
            Throw(failures);
        }
    }

    public static void Throw(List<Exception> failures)
    {
        if (failures.Count == 1)
        {
            ExceptionDispatchInfo.Throw(failures[0]);
        }

        throw new AggregateException(failures).Flatten();
    }
}
