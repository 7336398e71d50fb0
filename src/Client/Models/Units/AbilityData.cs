namespace Gui;

/// <summary>The level of one ability of a unit, and how far it can be raised.</summary>
public sealed record AbilityData
{
    public AbilityData(int level, int unitLevel, int maxLevel)
    {
        Level = level;
        MaxLevel = maxLevel;
        UnitLevel = Math.Min(unitLevel, maxLevel);
    }

    public int Level { get; }

    /// <summary>The number of ability levels in the design data.</summary>
    public int MaxLevel { get; }

    /// <summary>The unit's level, capped at <see cref="MaxLevel"/>.</summary>
    public int UnitLevel { get; }
}
