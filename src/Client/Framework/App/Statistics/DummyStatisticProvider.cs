/*
 * Stands in for a real analytics provider: both methods are empty.
 */
using Statistic;

namespace System.Dummy;

/// <summary>Discards every event.</summary>
public sealed class DummyStatisticProvider : IStatisticProvider
{
    public void SendEvent(StatEvent statEvent)
    {
    }

    public void Dispose()
    {
    }
}
