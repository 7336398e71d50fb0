using Base;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The shop's shelves and offers, and where in them something can be bought. Searches take a money by its money id.</summary>
public interface IGoodsModel
{
    IGoodItemModel Get(int goodId);

    /// <summary>Logs an unknown id and returns an empty group for it.</summary>
    IGoodGroupItemModel GetGroup(int groupId);

    /// <summary>Checks again which goods are visible.</summary>
    void RefreshGroups();

    IEnumerable<int> GetOffersForItem(int id, DropType drop);

    /// <summary>The groups that still sell it, except those dedicated to that money.</summary>
    IEnumerable<int> GetGroupsForItem(int id, DropType drop);

    /// <summary>The unsold goods of the groups dedicated to a money; for stamina, every good that gives it.</summary>
    IEnumerable<int> GetGoodForItem(int id, DropType drop);

    /// <summary>The first slot that holds the good, unsold slots first; (0, 0) if there is none.</summary>
    (int GroupId, int SlotIndex) FindGroupFromItem(int goodId);
}

/// <summary>One shelf of the shop.</summary>
public interface IGoodGroupItemModel
{
    int Id { get; }

    /// <summary>The price of the next early refresh, if there is one.</summary>
    IObservableValue<IPrice?> CurrentPrice { get; }

    /// <summary>The Unix time of the next free refresh; null while the group has no state.</summary>
    IObservableValue<long>? FinishTime { get; }

    /// <summary>Null for an unknown group.</summary>
    IGoodGroup? Static { get; }

    /// <summary>The indexes of the slots whose good is visible.</summary>
    IObservableValue<IReadOnlyList<int>> ActiveSlots { get; }

    IGoodSlotItemClient GetValue(int slotId);
}

public interface IGoodItemModel
{
    int Id { get; }

    IGood Static { get; }
}
