using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the information on an item.</summary>
public sealed class InfoInventoryModel : BaseWindowModel<InfoInventoryModel>
{
    public void SetData(int id, bool isShort) => throw new NotImplementedException();

    public void SetNeeded(int id, float count) => throw new NotImplementedException();
}
