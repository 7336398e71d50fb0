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
    public IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; } = settings.Plugins.ToDictionary(
        role => role.Key,
        role => (IReadOnlyList<(PluginType, bool)>)[.. role.Value.Select(plugin => (plugin.Key, plugin.Value == PluginUse.Dummy))]);

    public PluginSettings Plugin => settings.PluginSettings;
}
