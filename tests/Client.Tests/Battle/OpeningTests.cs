using Client.Battle;
using Client.Personages;
using Client.Scenes;
using RiziVuder.Data;
using static Client.Tests.Battle.Arena;

namespace Client.Tests.Battle;

/// <summary>The time from the start of a battle to its first turn, which the player sits through many times.</summary>
public class OpeningTests
{
    private const int Sootling = 2001, Dog = 2003, Mole = 2005;

    [Theory]
    [InlineData(new[] { Blade, Guard, Healer }, new[] { Sootling }, 2.8)]
    [InlineData(new[] { 1906, 1909 }, new[] { Dog, Mole }, 4.7)]
    public void TheCurtainAndEachOpeningPassiveTakeAboutASecond(int[] team, int[] mobs, double maxSeconds)
    {
        using var arena = new Arena(team, _ => [Attack([.. mobs.Select((mob, index) => Mob(mob, index + 1))])]);
        var start = arena.Game.Loop.Time.RealSeconds;

        arena.Begin();
        arena.Player.WaitUntil(() => Arena.Battle.State == BattleStateType.Active, "the first turn");

        Assert.InRange(arena.Game.Loop.Time.RealSeconds - start, 0, maxSeconds);
    }

    [Fact]
    public void AFoeIsExplainedFromTheFirstTurnOn()
    {
        using var arena = new Arena([Blade], _ => [Attack(Mob(Sootling, 1))]);
        arena.Begin();
        arena.Player.WaitUntil(() => Mobs.Count > 0, "the foe");

        while (Arena.Battle.State == BattleStateType.Preparing)
        {
            arena.Game.Loop.Enter(((ILongTouchable)Mobs[0].RequireModule<ISelectionModule>()).Touch);
            arena.Player.Wait(0.1);
            Assert.False(arena.Player.Sees("explorerUnit"));
        }

        arena.Fighter.WaitForTurn();
        arena.Player.HoldAt(arena.Player.Sight.CenterOf(Mobs[0].Object), 0.8);
        arena.Player.WaitFor("battleUnit");
    }

    [Fact]
    public void TheOrderOfTurnsAppearsOnceTheOpeningHasShiftedIt()
    {
        const int Heron = 2007;
        using var arena = new Arena([Blade], design =>
        {
            // It would act before her, but is held up.
            design["mobs"]![$"{Heron}"]!["initiative"] = Number(60);
            return [Attack(Mob(Heron, 1, onArrival: Impact(ImpactType.ImpUnitInit, ("value", Number(60)))))];
        });
        foreach (var _ in new[] { "first", "second" })
        {
            HashSet<string> seen = [];
            using (arena.Game.Loop.OnLateUpdate(() => seen.UnionWith(arena.Player.Sight.Find("strip/turn").Take(1).Select(BattleScreen.ReadPortrait))))
            {
                arena.Begin();
                arena.Fighter.WaitForTurn();
            }

            Assert.Equal(["blade_initiative"], seen);
            arena.Send(commands => commands.CheatEndBattle());
            Assert.False(arena.Fighter.WaitForTurn());
        }
    }
}
