using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's missions.</summary>
public sealed class UnitMissionsModel : BaseWindowModel<UnitMissionsModel>
{
    public void Init(int unitId) => throw new NotImplementedException();
}
