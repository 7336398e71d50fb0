/*
 * Turns the plugin section of the settings into lookups by role. The constructor copies roles and
 * plugins into _providers once, and both Plugins and GetProvider work from that copy, so later
 * changes to the settings' dictionary do not show in them.
 */
using Client.Framework.App;

namespace Client.Startup;

public enum PluginUse
{
    Real,
    Dummy,
}

/// <summary>The plugins of a build, in the order of the settings.</summary>
public sealed class PluginCreateSettings(CommonSettings settings) : IPluginCreate
{
    /// <summary>
    /// A plugin set to Dummy gets IsEmulate true, one set to Real gets false.
    /// </summary>
    private readonly ProviderData[] _providers =
    [
        .. settings.Plugins.Select(role => new ProviderData(
            role.Key, [.. role.Value.Select(plugin => new ProviderData.PluginData(plugin.Key, plugin.Value == PluginUse.Dummy))])),
    ];

    /// <summary>
    /// Built anew at each read. Roles cannot clash, as they were keys of a dictionary.
    /// </summary>
    public IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins =>
        _providers.ToDictionary(role => role.Provider, role => role.Dict);

    public DummyPluginSettings Dummy { get; } = new();

    public PluginSettings Plugin => settings.PluginSettings;

    public ProviderData? GetProvider(ProviderType type) => Array.Find(_providers, role => role.Provider == type);

    /// <summary>The plugins that serve one role.</summary>
    public sealed record ProviderData(ProviderType Provider, IReadOnlyList<ProviderData.PluginData> Plugins)
    {
        public IReadOnlyList<(PluginType Plugin, bool IsEmulate)> Dict => [.. Plugins.Select(plugin => (plugin.Plugin, plugin.IsEmulate))];

        public PluginData? GetPlugin(PluginType type) => Plugins.FirstOrDefault(plugin => plugin.Plugin == type);

        public sealed record PluginData(PluginType Plugin, bool IsEmulate);
    }
}
