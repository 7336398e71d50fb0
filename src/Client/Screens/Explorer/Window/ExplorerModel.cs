using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the window over a stage.</summary>
public sealed class ExplorerModel : BaseWindowModel<ExplorerModel>;
