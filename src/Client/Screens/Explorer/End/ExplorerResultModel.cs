using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Explorer;

/// <summary>The window model of the result of a run.</summary>
public sealed class ExplorerResultModel : BaseWindowModel<ExplorerResultModel>
{
    public void SetDrop(IDropModel drop) => throw new NotImplementedException();
}
