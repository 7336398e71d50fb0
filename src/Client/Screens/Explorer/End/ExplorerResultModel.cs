using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Explorer;

/// <summary>Holds the rewards of the finished run.</summary>
public sealed class ExplorerResultModel : BaseWindowModel<ExplorerResultModel>
{
    public IDropModel Drop { get; private set; } = null!;

    public void SetDrop(IDropModel drop) => Drop = drop;
}
