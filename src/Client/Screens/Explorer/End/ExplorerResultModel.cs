using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the result of a run.</summary>
public sealed class ExplorerResultModel : BaseWindowModel<ExplorerResultModel>;
