/*
 * Measures the opening in the game loop's real seconds and checks what a touch on a foe shows
 * before and after the first turn. Both tests begin a battle in an Arena and follow its state,
 * which goes from Preparing to Active when the opening is over.
 */
using Client.Battle;
using Client.Personages;
using Client.Scenes;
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

        // Touch also waits 0.1 seconds, and that wait moves the game on, so the loop ends once the
        // opening does.
        while (Arena.Battle.State == BattleStateType.Preparing)
        {
            Touch();
            Assert.False(arena.Player.Sees("explorerUnit"));
        }

        arena.Fighter.WaitForTurn();
        Touch();
        arena.Player.WaitFor("battleUnit");

        void Touch()
        {
            arena.Game.Loop.Enter(((ILongTouchable)Mobs[0].RequireModule<ISelectionModule>()).Touch);
            arena.Player.Wait(0.1);
        }
    }
}
