using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the end of a run.</summary>
public sealed class ExplorerEndModel : BaseWindowModel<ExplorerEndModel>;
