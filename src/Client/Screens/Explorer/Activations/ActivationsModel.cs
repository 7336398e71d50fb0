using Client.Framework.Windows;
using RiziVuder.Data;

namespace Client.Screens.Explorer;

/// <summary>The window model of the list of actions of an interactive object.</summary>
public sealed class ActivationsModel : BaseWindowModel<ActivationsModel>
{
    /// <summary>The chosen activation, or -1.</summary>
    public int Index { get; private set; } = -1;

    public void Init(int id, ExplorerPositionData? position) => Index = -1;
}
