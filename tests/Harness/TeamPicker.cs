using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Harness;

/// <summary>
/// Chooses the team for a stage and puts it on the pier: the best healer, and the two best-trained others. Once it has met a stage's
/// foes, it prefers the classes that beat them.
/// </summary>
internal sealed class TeamPicker(TestPlayer player)
{
    public const int TeamSize = 3;

    /// <summary>What beating every foe of a stage is worth, in levels.</summary>
    private const double ClassAdvantage = 5;

    private static readonly Dictionary<string, string> Beats = new() { ["blades"] = "paper", ["lanterns"] = "soot", ["shields"] = "ember" };
    private static readonly int[] Slots = [1, 2, 3, -1, -2, -3];

    private readonly HashSet<(int StageId, int MobId)> _foes = [];

    private IClientLogicContext Logic => player.Game.Logic;

    /// <summary>Remembers the foes of the running battle.</summary>
    public void NoteFoes(IStage stage) => _foes.UnionWith(Logic.State.BattleState.Data.Value!.Enemies.Values.Select(foe => (stage.Id, foe.StaticId)));

    /// <summary>The player's travellers: first the team, then the others by their strength.</summary>
    public List<IUnitDataClient> RankFor(IStage? stage)
    {
        var ranked = Logic.State.UnitsState.Units.Where(unit => unit.Stars.Value > 0).OrderByDescending(unit => Rate(unit, stage)).ToList();
        return [.. ranked.Where(IsHealer).Take(1).Union(ranked)];
    }

    /// <summary>Fills the three places and the reserve of the open pier.</summary>
    /// <param name="trainsNewcomer">Gives the third place to the best traveller outside the team, who catches up by fighting.</param>
    public void Arrange(IStage stage, bool trainsNewcomer)
    {
        player.PointOf("set_out");
        var ranked = RankFor(stage);
        if (trainsNewcomer && ranked.Count > TeamSize)
        {
            ranked.Reverse(TeamSize - 1, 2);
        }

        var placed = Logic.State.UnitsState.LastTeam;
        foreach (var (isTeam, wanted) in ranked.Take(Slots.Length).Chunk(TeamSize).Select((units, index) => (index == 0, units)))
        {
            var taken = wanted.Select(unit => placed.GetValueOrDefault(unit.Id)).ToList();
            var free = Slots.Where(slot => slot > 0 == isTeam && !taken.Contains(slot));
            var newcomers = wanted.Where((_, index) => taken[index] == 0 || taken[index] > 0 != isTeam);
            foreach (var (unit, slot) in newcomers.Zip(free))
            {
                Place(unit.Id, slot);
            }
        }
    }

    private void Place(int unitId, int slot)
    {
        var card = "cards/" + Logic.Static.UnitsStatic.Units[unitId].Title;
        player.Click(slot > 0 ? $"place-{slot}" : $"seat-{-slot}");
        player.ScrollTo(card);
        player.Click(card);
        player.WaitUntil(() => Logic.State.UnitsState.LastTeam.GetValueOrDefault(unitId) == slot, $"{card} to take slot {slot}", seconds: 1);
    }

    private double Rate(IUnitDataClient unit, IStage? stage)
    {
        var prey = Beats[ClassOf(Logic.Static.UnitsStatic.Units[unit.Id].ClassId)];
        var advantage = _foes.Where(foe => foe.StageId == stage?.Id)
            .Select(foe => ClassOf(Logic.Static.ExplorerStatic.Mobs[foe.MobId].ClassId) == prey ? ClassAdvantage : 0)
            .DefaultIfEmpty()
            .Average();
        return unit.Level.Value + (2 * unit.Stars.Value) + (2 * unit.EquipmentStars.Value) + (unit.Abilities.Values.Average() / 2) + advantage;
    }

    private bool IsHealer(IUnitDataClient unit) => Logic.Static.UnitsStatic.Abilities.Values.Any(ability =>
        ability.Params?.UnitId == unit.Id && ability.Params.Mode == AbilityType.UpgradeAttack && ability.Influence.Values.Contains(InfluenceType.Heal));

    private string ClassOf(int classId) => Logic.Static.UnitsStatic.UnitClasses[classId].IconOrvanId!;
}
