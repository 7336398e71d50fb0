using Client.Framework.Widgets;

namespace Client.Screens.Explorer;

/// <summary>A panel without content of its own.</summary>
public sealed class ManaExecutePanel : BaseWidget
{
    protected override void Init()
    {
    }
}
