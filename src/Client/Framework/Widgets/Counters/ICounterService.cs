using Systems.Counters;

namespace Client.Framework.Widgets;

/// <summary>The kinds of node in a badge's path. The path holds their names.</summary>
public enum CounterNodeId
{
    Unit = 0,
    Level = 1,
    Ability = 2,
    Perk = 3,
    Equip = 4,
    Stars = 5,
    AchievementContainer = 6,
    Achievement = 7,
    DailyTask = 8,
    TutorialTask = 9,
    GachaContainer = 10,
    ShopContainer = 11,
    Chest = 12,
    Availbility = 50,
    None = 100,
}

/// <summary>Write access to the badge counters, for the models that decide what is new.</summary>
public interface ICounterService
{
    void SetValue(ICounterId id, int value);

    void Increase(ICounterId id);

    /// <summary>Marks the object as new, unless the player has seen it.</summary>
    void SetObjectId(ICounterId id);

    /// <summary>Marks the object as seen.</summary>
    void ClearObjectId(ICounterId id);

    /// <summary>Clears both marks, so that the object can be new again.</summary>
    void RefreshObjectId(ICounterId id);

    /// <summary>Marks everything at and below the id as seen.</summary>
    void Clear(ICounterId id);
}
