namespace RiziVuder.Data;

/// <summary>What a reward gives.</summary>
public enum DropType { None = 0, Inventory = 241, Money = 242, Shard = 243 }

/// <summary>How many draws are requested from a gacha.</summary>
public enum GachaCountType { One = 0, Ten = 1 }

/// <summary>The kind of a gacha; its name is a visual state.</summary>
public enum GachaType { None = 0, Units = 1, Items = 2, Premium = 3, Event = 4 }

/// <summary>The label on a good; its name is a visual state.</summary>
public enum GoodLabelType { None = 0, Best = 1, Popular = 2 }

/// <summary>Whether an item can be opened for its contents.</summary>
public enum InventoryType { None = 0, Chest = 1 }

/// <summary>Where a scorer's value is stored.</summary>
public enum ScorerType
{
    None = 0,

    /// <summary>One value for the player.</summary>
    Common = 1,

    /// <summary>One value for each stage.</summary>
    Level = 2,

    /// <summary>Starts each battle at 0.</summary>
    Battle = 3,

    /// <summary>Is forgotten at the end of each script.</summary>
    Impact = 4,
}
