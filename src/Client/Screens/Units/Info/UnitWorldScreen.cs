/*
 * Looks up the unit's static data by the id in the model, then fills the world and class views
 * from the ids found there; nothing is followed afterwards.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Units;

public sealed class UnitWorldModel : BaseWindowModel<UnitWorldModel>
{
    /// <summary>
    /// Has to be set before the screen initialises, which is when it is read.
    /// </summary>
    public int UnitId { get; set; }

    public void SetData(int unitId) => UnitId = unitId;
}

/// <summary>Where a traveller comes from, and the traveller's class.</summary>
public sealed class UnitWorldScreen : BaseWindow<UnitWorldModel>
{
    private readonly WorldStaticView _world = new();
    private readonly UnitClassStaticView _unitClass = new();
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(UnitWorldModel model)
    {
        var unit = _handler.UnitStatic.Units[model.UnitId];
        _world.SetData(_handler.GetWorld(unit.WorldId)!);
        _unitClass.SetData(_handler.Classes[unit.ClassId]);
    }
}
