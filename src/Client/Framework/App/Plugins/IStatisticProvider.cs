namespace Providers;

/// <summary>Statistics that a family of plugins gathers for itself.</summary>
public interface IStatisticProvider : Client.Framework.App.IPluginProvider
{
    void SendEvent(string eventId, IEnumerable<(string Name, object Value)> parameters);
}
