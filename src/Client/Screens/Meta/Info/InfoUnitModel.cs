using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the information on a traveller's shards.</summary>
public sealed class InfoUnitModel : BaseWindowModel<InfoUnitModel>
{
    public void SetData(int id, bool isShort) => throw new NotImplementedException();

    public void SetNeeded(int id) => throw new NotImplementedException();
}
