/*
 * Plays the content's fights with a seeded random player and checks that previews, screen and
 * saved state agree. The arena's constructor calls PrepareFights, which edits the design and notes
 * the passives that choose at random. In each turn the test checks the screen, heals, chooses an
 * ability and hands over to StrikeAsPreviewed, which reads the bars, strikes and compares them
 * with the state after the turn. That method also records the abilities that ran, and the main
 * loop uses this record to prefer untried ones and to decide whether further fights are needed. A
 * separate test plays one staged battle from the explorer.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Battle;

/// <summary>Fights the battles of the content by pointer with random choices, and compares the screen with the state after every turn.</summary>
public class ContentBattleTests
{
    private static readonly int[][] Teams = [[1901, 1904, 1907], [1902, 1906, 1908], [1903, 1905, 1909]];

    // The strength of the foes in percent: they must live long enough to act, and must not win.
    private static readonly int[] Dangers = [500, 410, 560];

    /// <summary>
    /// Filled by PrepareFights while the arena is built, and only when chance is kept; otherwise it
    /// stays empty and no preview check is skipped.
    /// </summary>
    private readonly HashSet<int> _chancePassives = [];
    /// <summary>
    /// Grows after each strike. The query for unused abilities reads it anew on every evaluation.
    /// </summary>
    private readonly HashSet<int> _usedAbilities = [];
    private int _checkedDamage, _checkedHealing;

    /// <summary>
    /// Each team takes a third of the fights at one speed; with <c>BATTLE_SWEEP=SEED</c> it fights all of them at every speed.
    /// The passives of the first team strike random foes, which no preview foresees, so it also fights with passives that strike them all.
    /// </summary>
    public static TheoryData<int, int, bool> Sweeps =>
    [
        .. from team in Enumerable.Range(0, Teams.Length)
           from speed in Enumerable.Range(1, 3)
           where SweepSeed != null || speed == team + 1
           select (team, speed, true),
        (0, 3, false),
    ];

    /// <summary>
    /// Null when the variable is unset or not an integer, which selects the short run.
    /// </summary>
    private static int? SweepSeed => int.TryParse(Environment.GetEnvironmentVariable("BATTLE_SWEEP"), out var seed) ? seed : null;

    [Theory]
    [MemberData(nameof(Sweeps))]
    public void EveryFightEndsAndTheScreenFollowsTheState(int team, int speed, bool keepsChance)
    {
        using var arena = new Arena(Teams[team], design => PrepareFights(design, keepsChance), Dangers[team]);
        using var referee = new BattleReferee(arena.Player);
        // The seed depends on the speed, so a run can be repeated: without a sweep, speed 2 gives
        // seed 2; with a sweep seed of 10 it gives 12.
        var fighter = new Fighter(arena.Player, new Random((SweepSeed ?? 0) + speed));

        // Of several moves of a kind, a traveller uses the first that is possible.
        var abilities = arena.Game.Logic.Static.UnitsStatic.Abilities.Values
            .Where(ability => ability.Params is { } owned && Teams[team].Contains(owned.UnitId)
                && (owned.Mode == AbilityType.Passive || arena.Game.Logic.Logic.CheckUnit(ability.Actable, owned.UnitId)))
            .DistinctBy(ability => ability.Params!.Mode == AbilityType.Passive ? (ability.Id, default) : (ability.Params.UnitId, ability.Params.Mode))
            .ToList();
        // Deliberately not turned into a list: each evaluation must see the abilities that have
        // run since. With ToList, the extra fights would never stop early and the final assertion
        // would fail.
        var unused = abilities.Select(ability => ability.Id).Where(id => !_usedAbilities.Contains(id));
        var choices = 0;

        // After its own share the team takes other fights until its rarest passive has run too.
        var fights = Enumerable.Range(0, arena.FightCount).ToLookup(fight => SweepSeed != null || fight % Teams.Length == team);
        // TakeWhile asks again before each extra fight. Team 1 starts with fights 1, 4, 7 and so
        // on, then takes the others only while something is unused. In a sweep the second group is
        // empty.
        foreach (var fight in fights[true].Concat(fights[false].TakeWhile(_ => unused.Any())))
        {
            arena.FillMana();
            arena.Begin(fight);
            // Starts empty for each fight, since figures and their places belong to one battle.
            Dictionary<AbstractPersonage, Vector3> places = [];
            for (; fighter.WaitForTurn(); choices++)
            {
                arena.AssertScreenShowsState();
                AssertEveryoneIsHome(places);
                fighter.SetSpeed(speed);
                // Has to come before the strike, which takes the health at that moment as its
                // starting point.
                HealBadlyWounded(arena);

                // Random choices would hardly ever save enough mana for an ultimate.
                fighter.Choose(fighter.ListUsableAbilities().FirstOrDefault(type => !_usedAbilities.Contains(GetAbility(type).Id), fighter.PickAbility()));
                StrikeAsPreviewed(arena, fighter);
            }

            Assert.False(arena.HasBattle);
            Assert.Empty(Arena.Mobs);
            Assert.True(IIC.Get<IUnitsControl>().HasControl);
            Assert.Equal(1, arena.Game.Loop.Time.Scale);
        }

        Assert.Empty(unused);
        // A choice closes one unit turn, but a unit's turn may also close without a choice, so the
        // count is only a lower bound.
        Assert.InRange(referee.CheckedUnitTurns, choices, int.MaxValue);
        Assert.NotEqual(0, referee.CheckedMobTurns);
        Assert.NotEqual(0, _checkedDamage);
        // Works both ways: a team with a healing ability must have shown a healing preview, and a
        // team without one must not.
        Assert.Equal(abilities.Exists(ability => ability.Influence.Values.Contains(InfluenceType.Heal)), _checkedHealing > 0);
        TestContext.Current.TestOutputHelper!.WriteLine(
            $"Turns: {referee.CheckedUnitTurns} of units, {referee.CheckedMobTurns} of mobs. Previews: {_checkedDamage} damage, {_checkedHealing} healing.");
    }

    [Fact]
    public void TheTestStagesRehearsalBringsAGuestAndLetsAFoeFlee()
    {
        const int Sluice = 1990105, Guest = 1909, SecondWave = 2;
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        player.Game.EnterStage(199);
        var fighter = new Fighter(player);
        player.WaitUntil(() => !IIC.Get<IEnviromentControl>().IsChangingRoom, "the room");

        player.Game.Loop.Enter(() => IIC.Get<IExplorerCommands>().InteractiveActivation(Sluice, ActivationTriggerType.TapObject, _ => { }));
        fighter.WaitForBattle();
        fighter.WaitForTurn();
        Assert.Contains((Guest, true), Arena.Battle.Initiative.Queue);
        Assert.Equal((3, 4), Arena.Battle.GetBattleMobs());

        // The loop stops as soon as no more than two foes are alive, so the phrase must be on the
        // screen at that moment.
        while (Arena.Battle.GetBattleMobs().live > SecondWave)
        {
            fighter.TakeTurn();
            // The phrase may come up before targets are offered again, so either one ends the
            // wait.
            player.WaitUntil(() => player.Sees("Closed. Please*") || Fighter.Targets.Count > 0, "the next turn");
        }

        Assert.True(player.Sees("Closed. Please*"));
        fighter.Fight();
        Assert.Equal(4, IIC.Get<IUnitsControl>().CurrentTeam.Count);
    }

    /// <summary>
    /// Looks at the member whose turn it is now, so it must be called before the strike passes the
    /// turn on.
    /// </summary>
    private static IAblilityBattleData GetAbility(AbilityType type) =>
        Fighter.Members.WithId(Arena.Battle.Initiative.Current.id)!.RequireModule<IAbilityModule>().GetAbility(type)!;

    /// <summary>The team's abilities that have run in this battle.</summary>
    private static List<(int Ability, int Count)> ListUses(Arena arena) =>
    [
        .. arena.Game.Logic.State.BattleState.Data.Value!.Allies.Values.SelectMany(ally => ally.Abilities)
            .Select(entry => (entry.Key, Count: entry.Value.CountBattle.Value)).Where(use => use.Count > 0),
    ];

    /// <summary>
    /// Yields the nodes of the design itself, not copies, so that the caller can change them in
    /// place. Arrays are not searched.
    /// </summary>
    private static IEnumerable<JsonObject> ListRandomSelections(JsonNode? node) => node is JsonObject record
        ? record.SelectMany(field => ListRandomSelections(field.Value))
            .Concat((int?)record["condition_type"] == (int)ConditionTargetType.FirstRandomTargetsActivate ? [record] : [])
        : [];

    private static void HealBadlyWounded(Arena arena)
    {
        foreach (var unit in IIC.Get<IUnitsControl>().CurrentTeam)
        {
            // The limit is exclusive: with a maximum of 1000, a unit at 399 is healed and one at
            // 400 is not.
            if (unit.RequireModule<IHealthModule>() is var health && health.CurrentHealth < health.MaxHealth * 0.4)
            {
                arena.Send(commands => commands.SetHp(unit.GetId()!.Value, true));
            }
        }
    }

    private static void AssertEveryoneIsHome(Dictionary<AbstractPersonage, Vector3> places)
    {
        foreach (var member in Fighter.Members)
        {
            var position = member.RequireModule<IViewModule>().WorldViewPosition;
            // The first sighting sets the place, so foes of later waves can be added during the
            // fight. A figure is really tested from its second turn on.
            places.TryAdd(member, position);
            Assert.True(Vector3.Distance(places[member], position) < 1, $"{member.Object.Name} stands at {position}, not at {places[member]}");
        }
    }

    private IEnumerable<JsonNode> PrepareFights(JsonNode design, bool keepsChance)
    {
        // Only abilities with a unit_id are touched; the others keep their random selections.
        foreach (var (id, ability) in design["abilities"]!.AsObject().Where(entry => entry.Value!["params"]?["unit_id"] != null))
        {
            // The list completes the walk before any selection is rewritten.
            foreach (var selection in ListRandomSelections(ability).ToList())
            {
                if (keepsChance)
                {
                    _chancePassives.Add(int.Parse(id));
                }
                else
                {
                    selection["condition_type"] = (int)ConditionTargetType.AllTargetsActivateAll;
                }
            }
        }

        return Arena.ListFights(design);
    }

    /// <summary>The bar of each target must have shown the health that it has after the turn, passives included.</summary>
    private void StrikeAsPreviewed(Arena arena, Fighter fighter)
    {
        var ability = GetAbility(Arena.Battle.SelectedAbility);
        var before = SavedBattle.Read(arena.Game).Members;
        var target = fighter.PickTarget();
        // For a whole side the clicked target may be a ring without a personage, so the members
        // come from the team or the foes. Other target kinds give an empty list: the turn is
        // played without a preview check.
        List<AbstractPersonage> affected = ability.Target switch
        {
            TargetActivationType.Ally or TargetActivationType.Enemy => [target.Get<AbstractPersonage>()!],
            TargetActivationType.AllAllies => [.. IIC.Get<IUnitsControl>().CurrentTeam],
            TargetActivationType.AllEnemies => [.. Arena.Mobs],
            _ => [],
        };
        // The bars must be read before the strike. Ids are kept because a figure may be gone after
        // the turn.
        var previews = affected.ConvertAll(member => (Id: member.GetId()!.Value, IsFoe: member is AbstractMob, Bar: ReadBar(member)));
        var battle = (BattleController)Arena.Battle;
        var (turn, foes, usesBefore) = (battle.TurnCount, Arena.Mobs.Count, ListUses(arena));

        fighter.Strike(target);
        arena.Player.WaitUntil(() => battle.TurnCount > turn, "the turn to close");

        var after = SavedBattle.Read(arena.Game).Members;
        var uses = ListUses(arena);
        // Stands before the early return, so that a chance passive counts as used even if its turn
        // cannot be compared.
        _usedAbilities.UnionWith(uses.Select(use => use.Ability));
        // A use is a pair of ability and count, so a rise from 1 to 2 makes a new pair that Except
        // keeps. With a single foe a random pick can only hit that foe, and the preview is still
        // checked.
        if (foes > 1 && uses.Except(usesBefore).Any(use => _chancePassives.Contains(use.Ability)))
        {
            return;
        }

        foreach (var (id, isFoe, bar) in previews)
        {
            // Only a foe's loss and an ally's gain are previewed.
            var (was, now) = (before[id].Health, after.GetValueOrDefault(id)?.Health ?? 0);
            // A foe that goes from 120 to 80 must have shown 80 in front of 120, and an ally from
            // 50 to 90 must have shown 50 in front of 90. An ally that drops from 90 to 70 expects
            // 90 twice. A fallen member counts as 0.
            var expected = isFoe ? (bar.Limit(Math.Min(was, now)), bar.Limit(was)) : (bar.Limit(was), bar.Limit(Math.Max(was, now)));
            Assert.True(expected == (bar.Front, bar.Back), $"{ability.AnimationId} previewed {bar} on member {id}, which went from {was} to {now}");
            _checkedDamage += isFoe && bar.Front < bar.Back ? 1 : 0;
            _checkedHealing += !isFoe && bar.Front < bar.Back ? 1 : 0;
        }

        BattleScreen.Bar ReadBar(AbstractPersonage member) => BattleScreen.ReadBar(member, before[member.GetId()!.Value].MaxHealth);
    }
}
