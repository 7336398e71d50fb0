using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Battle;

/// <summary>Fights the battles of the real stages by pointer and compares the screen with the state before every choice.</summary>
public class ContentBattleTests
{
    // Their passive abilities strike a random foe, which no preview can foresee.
    private static readonly int[] Unpredictable = [1901, 1904, 1907];

    /// <summary>The three teams hold all nine travellers; each takes a third of the fights.</summary>
    [Theory]
    [InlineData(new[] { 1901, 1904, 1907 }, 1, 0)]
    [InlineData(new[] { 1902, 1906, 1908 }, 2, 1)]
    [InlineData(new[] { 1903, 1905, 1909 }, 3, 2)]
    public void EveryFightEndsAndTheScreenFollowsTheState(int[] team, int speed, int third)
    {
        using var arena = new Arena(team, design => Arena.ListFights(design["interactive_objects"]), danger: 110);
        var fighter = new Fighter(arena.Player, new Random(1));
        HashSet<(int Unit, AbilityType Ability)> used = [];
        foreach (var fight in Enumerable.Range(0, arena.FightCount).Where(fight => fight % 3 == third))
        {
            arena.FillMana();
            arena.Begin(fight);
            Dictionary<AbstractPersonage, Vector3> places = [];
            while (fighter.WaitForTurn())
            {
                arena.AssertScreenShowsState();
                AssertEveryoneIsHome(places);
                fighter.SetSpeed(speed);
                KeepTeamGoing(arena);

                // Chance alone would hardly ever save up for an ultimate.
                var unit = Arena.Battle.Initiative.Current.id;
                var ability = fighter.ListUsableAbilities().FirstOrDefault(type => !used.Contains((unit, type)), fighter.PickAbility());
                fighter.Choose(ability);
                used.Add((unit, ability));
                StrikeAsPreviewed(arena, fighter, isPredictable: !team.Intersect(Unpredictable).Any());
            }

            Assert.False(arena.HasBattle);
            Assert.Empty(Arena.Mobs);
            Assert.True(IIC.Get<IUnitsControl>().HasControl);
            Assert.Equal(1, arena.Game.Loop.Time.Scale);
        }

        Assert.Equal(team.Length * 3, used.Count);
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

        while (Arena.Battle.GetBattleMobs().live > SecondWave)
        {
            fighter.TakeTurn();
            player.WaitUntil(() => player.Sees("Closed. Please*") || Fighter.Targets.Count > 0, "the next turn");
        }

        Assert.True(player.Sees("Closed. Please*"));
        fighter.Fight();
        Assert.Equal(4, IIC.Get<IUnitsControl>().CurrentTeam.Count);
    }

    private static void KeepTeamGoing(Arena arena)
    {
        foreach (var unit in IIC.Get<IUnitsControl>().CurrentTeam)
        {
            if (unit.RequireModule<IHealthModule>() is var health && health.CurrentHealth < health.MaxHealth / 2)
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
            places.TryAdd(member, position);
            Assert.True(Vector3.Distance(places[member], position) < 1, $"{member.Object.Name} stands at {position}, not at {places[member]}");
        }
    }

    private static void StrikeAsPreviewed(Arena arena, Fighter fighter, bool isPredictable)
    {
        var unit = Arena.Battle.Initiative.Current.id;
        var ability = Fighter.Members.WithId(unit)!.RequireModule<IAbilityModule>().GetAbility(Arena.Battle.SelectedAbility)!;
        IReadOnlyDictionary<int, int> preview = null!;
        arena.Game.Loop.Enter(() => preview = IIC.Get<IBattleCommands>().CalculateResultAbility(unit, ability.Id, IBattleCommands.NoTarget));
        var before = arena.ReadSavedMembers();
        var target = fighter.PickTarget();
        var targetId = target.Get<AbstractPersonage>()?.GetId();

        fighter.Strike(target);

        var after = arena.ReadSavedMembers();
        foreach (var (id, change) in preview.Where(entry => entry.Value < 0 && (targetId ?? entry.Key) == entry.Key))
        {
            var dealt = before[id].Health - after.GetValueOrDefault(id).Health;
            Assert.True(isPredictable ? dealt == -change : dealt > 0, $"{ability.AnimationId} showed {-change} on foe {id} and dealt {dealt}");
        }
    }
}
