using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>A dialog model without a view.</summary>
public sealed class CommonDialogModel : BaseWindowModel<CommonDialogModel>
{
    public void SetData(string test)
    {
    }
}
