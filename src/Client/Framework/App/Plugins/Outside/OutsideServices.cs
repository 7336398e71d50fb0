namespace Client.Framework.App;

/// <summary>Receives the game's calls to services that the desktop lacks. Tests can subscribe to observe them.</summary>
public static class OutsideServices
{
    public static event Action<OutsideCall>? Called;

    internal static void Record(IPluginProvider provider, string name, params IEnumerable<(string Name, object Value)> arguments) =>
        Called?.Invoke(new(provider, name, [.. arguments]));
}

public sealed record OutsideCall(IPluginProvider Provider, string Name, IReadOnlyList<(string Name, object Value)> Arguments);
