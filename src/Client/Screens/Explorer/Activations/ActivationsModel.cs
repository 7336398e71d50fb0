using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the list of actions of an interactive object.</summary>
public sealed class ActivationsModel : BaseWindowModel<ActivationsModel>;
