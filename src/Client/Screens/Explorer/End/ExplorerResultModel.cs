using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Explorer;

/// <summary>What a run has brought.</summary>
public sealed class ExplorerResultModel : BaseWindowModel<ExplorerResultModel>
{
    public IDropModel Drop { get; private set; } = null!;

    public void SetDrop(IDropModel drop) => Drop = drop;
}
