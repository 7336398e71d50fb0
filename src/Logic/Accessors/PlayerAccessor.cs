using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the player's level and experience.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class PlayerAccessor
{
    public IPlayerState State { get; set; } = null!;

    [Query]
    public IPlayerStatic Static { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IPlayerLevel> Levels => Static.Levels;

    /// <summary>Only adds experience; <see cref="UpgradeLevel()"/> raises the level.</summary>
    public void UpgradeLevel(int exp) => State.Exp += exp;

    /// <summary>Raises the level as far as the experience allows. At the maximum level, experience resets to that level's start.</summary>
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

    /// <summary>Raises the level and grants each gained level's reward, lowest first. Returns whether a level was gained.</summary>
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
