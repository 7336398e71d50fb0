using Client.Battle;

namespace Client.Personages;

/// <summary>The buffs shown on a character in battle.</summary>
public interface IBuffModule
{
    /// <summary>In order of arrival, each with the stack count that was shown last.</summary>
    IReadOnlyList<(IBuffBattleData Buff, int Count)> Buffs { get; }
}
