using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>One ability of one traveller, with its effects.</summary>
public sealed class AbilityDialogModel : BaseWindowModel<AbilityDialogModel>
{
    public int UnitId { get; private set; }

    public int AbilityId { get; private set; }

    public void Init(int unitId, int abilityId)
    {
        UnitId = unitId;
        AbilityId = abilityId;
    }
}
