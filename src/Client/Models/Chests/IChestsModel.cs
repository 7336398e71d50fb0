using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The state of a held chest. Chests are listed in this order, and the names are visual states.</summary>
public enum ChestState
{
    /// <summary>Its lock is being picked.</summary>
    Progress = 0,

    /// <summary>Its lock has been picked: it can be opened.</summary>
    Hacked = 1,

    /// <summary>Picking its lock can be started.</summary>
    Close = 2,

    /// <summary>It must wait until another chest's lock has been picked.</summary>
    Locked = 3,

    /// <summary>It has no lock.</summary>
    AvailableOpen = 4,

    /// <summary>It has been opened and is gone.</summary>
    Open = 5,
}

/// <summary>The chests that the player holds, each under its own number.</summary>
public interface IChestsModel
{
    /// <summary>The numbers of the held chests, ordered by state.</summary>
    IEnumerable<int> Chests { get; }

    IChestModel Get(int chestId);

    void RefreshDrops();

    /// <summary>The item ids, not the numbers, of the kinds of chest that can give something. A money is given by its money id.</summary>
    IEnumerable<int> GetForItem(int id, DropType dropType);

    /// <param name="itemId">The item id of a kind of chest.</param>
    IReadOnlyList<DropEntry> GetPossibleDrop(int itemId);
}

/// <summary>One held chest.</summary>
public interface IChestModel
{
    int Id { get; }

    /// <summary>The Unix time at which its lock will be picked; 0 until picking starts.</summary>
    IObservableValue<long> Time { get; }

    IInventory Static { get; }

    IObservableValue<ChestState> State { get; }

    /// <summary>The seconds that picking its lock takes.</summary>
    int MaxTime { get; }

    /// <summary>Always empty: possible drops are kept for each kind of chest, see <see cref="IChestsModel.GetPossibleDrop"/>.</summary>
    IReadOnlyList<DropEntry> PossibleDrop { get; }
}
