/*
 * Forwards an event's name and parameters unchanged to OutsideServices, where a subscriber can
 * observe them.
 */
namespace Client.Framework.App;

public sealed class FacebookStatisticProvider : Providers.IStatisticProvider
{
    public void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters) => OutsideServices.Record(this, eventId, parameters);

    public void Dispose()
    {
    }
}
