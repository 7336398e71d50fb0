using System.Text.Json;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Battle;

/// <summary>
/// The battle as the logic saved it after its last command. The save is written before any result frame is played, so it is independent
/// of the views that the screen follows.
/// </summary>
/// <param name="Members">The living members by id.</param>
internal sealed record SavedBattle(Dictionary<int, SavedBattle.Member> Members, int Mana, bool IsRunning)
{
    public static SavedBattle Read(OffscreenGame game)
    {
        using var saved = JsonDocument.Parse(game.Preferences.GetText("stateProd")!);
        var state = saved.RootElement;
        var battle = state.GetProperty(" battleState").EnumerateObject().First().Value;
        var members = battle.GetProperty("current_units").EnumerateObject().Concat(battle.GetProperty("current_mobs").EnumerateObject())
            .Where(member => member.Value.GetProperty("current_hp").GetSingle() > 0)
            .ToDictionary(member => int.Parse(member.Name), member => ReadMember(member.Value));
        var scorers = state.GetProperty("stages").GetProperty($"{state.GetProperty("current_stage_id")}").GetProperty("scorers");
        var mana = scorers.TryGetProperty($"{game.Logic.State.ScorersState.ManaIdStatic}", out var stored) ? stored.GetInt32() : 0;
        return new(members, mana, battle.GetProperty("is_victory").GetString() == nameof(BattleStatus.Running));
    }

    private static Member ReadMember(JsonElement member) => new(
        (int)member.GetProperty("current_hp").GetSingle(),
        (int)member.GetProperty("max_hp").GetProperty("Value").GetDouble(),
        (int)member.GetProperty("initiative").GetProperty("Value").GetDouble(),
        member.GetProperty("buffs").EnumerateObject().ToDictionary(buff => int.Parse(buff.Name), buff => buff.Value.GetProperty("count_stack").GetInt32()));

    /// <param name="Buffs">Stack counts by buff id.</param>
    public sealed record Member(int Health, int MaxHealth, int Initiative, Dictionary<int, int> Buffs);
}
