using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the auto-win dialog.</summary>
public sealed class AutowinModel : BaseWindowModel<AutowinModel>
{
    public void Init(int selectedStageId) => throw new NotImplementedException();
}
