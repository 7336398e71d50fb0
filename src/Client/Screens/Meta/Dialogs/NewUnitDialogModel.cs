using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>Announces a traveller who has just joined.</summary>
public sealed class NewUnitDialogModel : BaseWindowModel<NewUnitDialogModel>
{
    public int UnitId { get; private set; }

    public void SetData(int unitId) => UnitId = unitId;
}
