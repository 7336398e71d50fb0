/*
 * Accepts statistics and drops them, without ever enumerating the parameters.
 */
namespace Plugins.Dummy;

/// <summary>Discards every event.</summary>
public sealed class DummyStatisticProvider : Providers.IStatisticProvider
{
    public void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters)
    {
    }

    public void Dispose()
    {
    }
}
