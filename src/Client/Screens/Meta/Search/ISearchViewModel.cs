namespace Client.Screens.Meta;

/// <summary>The kinds of source, in the order in which they are listed.</summary>
public enum InfoSearchType
{
    Offer = 1,
    Good = 2,
    Group = 3,
    Gacha = 4,

    /// <summary>Its id is the chest's item id.</summary>
    Chest = 5,
    Stage = 6,
}

/// <summary>The places where a money, an item or a unit's shards can be obtained, and the actions that lead there.</summary>
public interface ISearchViewModel
{
    bool IsUnit { get; }

    /// <summary>The ids of the sources by kind. A kind may have none.</summary>
    IReadOnlyDictionary<InfoSearchType, IReadOnlyList<int>> SearchItems { get; }

    /// <summary>The items that the player's units need now; sources mark them.</summary>
    IReadOnlySet<int> NeedItems { get; }

    /// <summary>Whether a stage or a chest gives only sometimes what is searched for.</summary>
    bool IsChance(InfoSearchType type, int id);

    /// <summary>Opens a gacha or a good group.</summary>
    void Action(InfoSearchType type, int id);

    void ClickStage(int id, StageBottomPanel.Result result);

    void ClickGood(int id);

    void ClickOffer(int id);

    void ClickChest(int id);
}
