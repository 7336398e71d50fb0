using Base;
using Client.Framework.Widgets;
using Client.Models;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>The slot marks on a unit's card: filled, ready to be filled, or neither.</summary>
public sealed class UnitEquipmentInfoView : BaseElement
{
    /// <summary>One per slot number, from 1. The first child marks a filled slot, the second one whose item the player holds.</summary>
    private readonly List<SceneObject> _slots = [];

    public void SetData(IUnitModel unitModel)
    {
        Dispose();
        DisposableList.Add(unitModel.EquipmentItems.Subscribe(slots =>
        {
            foreach (var (index, mark) in _slots.Index())
            {
                var slot = slots?.Contains(index + 1) == true ? unitModel.GetEquipmentData(index + 1).Value : null;
                mark.Children[0].SetActive(unitModel.IsEquipmentMax || slot is { IsSet: true });
                mark.Children[1].SetActive(slot is { IsSet: false, HasItem: true });
            }
        }));
    }
}
