using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the player's level and experience.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class PlayerAccessor
{
    public IPlayerState State { get; set; } = null!;

    [Query]
    public IPlayerStatic Static { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IPlayerLevel> Levels => Static.Levels;

    /// <summary>The level itself follows with <see cref="UpgradeLevel()"/>.</summary>
    public void UpgradeLevel(int exp) => State.Exp += exp;

    /// <summary>Raises the level as far as the experience allows. At the top the experience falls back to the last level's first point.</summary>
    public int UpgradeLevel()
    {
        var (old, exp) = (State.Level, State.Exp);
        if (old == Levels.Count)
        {
            return old;
        }

        var next = old + 1;
        while (next <= Levels.Count && GetLevel(next) is { } level && exp >= level.ExpMin)
        {
            next++;
            LogicLog.UpdatePlayerLevel(old, exp);
        }

        State.Level = next - 1;
        var reached = GetLevel(State.Level) ?? throw new InvalidOperationException($"The design data has no player level {State.Level}");
        if (GetLevel(next) == null)
        {
            State.Exp = reached.ExpMin;
        }

        return State.Level;
    }

    /// <summary>Raises the level likewise and pays the reward of each level gained, the lowest first. Tells whether there was one.</summary>
    public bool LevelUp(ImpactController impact)
    {
        var old = State.Level;
        var reached = UpgradeLevel();
        for (var level = old + 1; level <= reached; level++)
        {
            impact.ExecuteImpact(GetImpact(level), impact.Empty, checkCondition: true);
        }

        return reached > old;
    }

    public IPlayerLevel? GetLevel(int stateLevel) => Levels.Values.FirstOrDefault(level => level.Level == stateLevel);

    /// <summary>The reward of a level.</summary>
    public IImpact? GetImpact(int level) => GetLevel(level)?.Impact;
}
