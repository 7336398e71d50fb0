using Base;
using Gui;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>One unit: its design record, its state and the steps by which it can grow.</summary>
public interface IUnitModel
{
    IUnit Unit { get; }

    /// <summary>Null while the player has neither the unit nor any of its shards.</summary>
    IUnitDataClient? Data { get; }

    int[] AbilityIds { get; }

    /// <summary>The slots of the current equipment step; null until the end of the frame in which the step changed.</summary>
    IObservableValue<IReadOnlyList<int>?> EquipmentItems { get; }

    /// <summary>Null at the highest star count.</summary>
    IRarity? NextRarity { get; }

    /// <summary>The highest star count.</summary>
    int CountStars { get; }

    /// <summary>The equipment is at its last step, which is the one without a price. That step has no slots to fill.</summary>
    bool IsEquipmentMax { get; }

    /// <summary>The unit is owned and has the shards for its next star.</summary>
    bool CanRaiseStars { get; }

    /// <summary>All slots are filled, there is a next step, and the player can pay for it.</summary>
    bool CanRaiseEquipment { get; }

    IObservableValue<AbilityData> GetAbility(int abilityId);

    IObservableValue<EquipmentData> GetEquipmentData(int slot);

    int GetMaxEquipmentRarity();

    IRarity GetRarity(int stars);

    IRarity GetEquipmentRarity(int stars);

    IEquipment? GetEqupment(int stars, int slot);

    IEnumerable<int> GetPerks();
}
