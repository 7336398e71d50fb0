namespace Client.Framework.App;

/// <summary>What the game asks of services that no desktop has. Whoever wants to know, such as a test, listens here.</summary>
public static class OutsideServices
{
    public static event Action<OutsideCall>? Called;

    internal static void Record(IPluginProvider provider, string name, params IEnumerable<(string Name, object Value)> arguments) =>
        Called?.Invoke(new(provider, name, [.. arguments]));
}

public sealed record OutsideCall(IPluginProvider Provider, string Name, IReadOnlyList<(string Name, object Value)> Arguments);
