using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the wishes.</summary>
public sealed class GachaViewModel : BaseWindowModel<GachaViewModel>
{
    public void SetSelect(int gachaId) => throw new NotImplementedException();
}
