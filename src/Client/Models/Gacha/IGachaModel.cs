using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Models;

public enum GachaState { Free = 0, Prices = 1, Disable = 2 }

/// <summary>All gachas, and which of them can give something.</summary>
public interface IGachaModel
{
    /// <summary>The ids of the gachas on offer.</summary>
    IEnumerable<int> AvailableItems { get; }

    void RefreshPrice(int id);

    IGachaItemModel Get(int id);

    void RefreshAll();

    /// <summary>Finds nothing before the first <see cref="RefreshDrops"/>. A money is given by its money id.</summary>
    IEnumerable<int> GetForItem(int id, DropType drop);

    void RefreshDrops();
}

/// <summary>One gacha as of its last refresh.</summary>
public interface IGachaItemModel
{
    IObservableValue<GachaState> State { get; }

    /// <summary>The price in force for one draw.</summary>
    IUniversalPrice? One { get; }

    /// <summary>The price in force for ten draws.</summary>
    IUniversalPrice? Ten { get; }

    /// <summary>Seconds left until the free draw.</summary>
    int Seconds { get; }

    IGacha Static { get; }

    /// <summary>Seconds left until the gacha closes; 0 or less if it has no end.</summary>
    int EndSeconds { get; }

    IReadOnlyList<DropEntry> PossibleDrop { get; }
}
