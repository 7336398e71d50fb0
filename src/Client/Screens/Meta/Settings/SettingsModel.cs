using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the settings.</summary>
public sealed class SettingsModel : BaseWindowModel<SettingsModel>;
