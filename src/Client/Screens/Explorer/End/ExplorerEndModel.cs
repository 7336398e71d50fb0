using Client.Explorer;
using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the end of a run.</summary>
public sealed class ExplorerEndModel : BaseWindowModel<ExplorerEndModel>
{
    public EndExplorerResult State { get; private set; }

    public void Init(LeaveCode code, int stageId) => throw new NotImplementedException();
}
