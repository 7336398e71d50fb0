/*
 * Plays the ways in which a run can end: without energy, by leaving early, at the exit or after a
 * battle. The tests act through the same buttons a player uses and set energy and gems by command,
 * to reach the limits quickly. Where a run leads home, the money shown in the hall is compared
 * with the state after a restart, so rewards must be both displayed and saved.
 */
using Client.Scenes;
using Client.Screens.Meta;
using Client.Tests.Personages;
using Harness;
using static Client.Tests.Scenes.StageRun;

namespace Client.Tests.Scenes;

public class EndOfRunTests
{
    private const int Coins = 5001;
    private const int Gems = 5003;

    [Fact]
    public void WithoutEnergyThePlayerBuysMoreOrGoesHome()
    {
        using var run = new StageRun(Bell);
        run.Game.Loop.Enter(() => run.Game.Logic.Commands.SetScorerValue(Gems, 50));
        run.SetEnergy(3);

        run.Walker.GoTo("under_bell");
        run.Player.WaitFor("staminaTitle");
        // Without energy, staying is not offered; the player can buy or go home.
        Assert.False(run.Player.CanClick("stay"));
        run.Player.Click("buy");
        run.Player.Click("yes");
        run.Player.WaitUntilGone("staminaTitle");
        Assert.True(run.Walker.Settle());
        // The purchase took 5 of the 50 gems and left 10 energy once the walker had settled.
        Assert.Equal((10, 45), (Energy, Money(run, Gems)));

        run.SetEnergy(3);
        run.Walker.GoTo("porch");
        run.Player.WaitFor("staminaTitle");
        run.Walker.GoHome();
        AssertHallShowsSavedMoneys(run);
    }

    [Fact]
    public void WhoeverStaysWithoutEnergyIsAskedAgainAndADoorLocksTheHud()
    {
        using var run = new StageRun(Bell);
        run.SetEnergy(1);
        run.Player.Click("exit");
        run.Player.WaitFor("stay");
        // The energy vanishes while the pause dialog is open, so "stay" must lead to the energy
        // dialog and not back into the room.
        run.SetEnergy(0);
        run.Player.Click("stay");
        run.Player.WaitFor("staminaTitle");
        // The gems arrive while the dialog is already open, and buying must work all the same.
        run.Game.Loop.Enter(() => run.Game.Logic.Commands.SetScorerValue(Gems, 50));
        run.Player.Click("buy");
        run.Player.Click("yes");
        run.Player.WaitUntilGone("staminaTitle");
        run.Walker.Settle();
        Assert.True(run.Player.CanClick("exit") && run.Player.CanClick("minimap"));

        run.Walker.Tap("porch_to_under_bell");
        run.Player.WaitUntil(() => IIC.Get<IEnviromentControl>().IsChangingRoom, "the door");

        // The buttons are checked while the room change is still going on. Once the walker has
        // settled, "exit" must work again.
        Assert.False(run.Player.CanClick("exit") || run.Player.CanClick("minimap"));
        Assert.True(run.Walker.Settle() && run.Player.CanClick("exit"));
        Assert.Equal("under_bell", StageWalker.Room);
    }

    [Fact]
    public void APlayerWhoPausesCanStayOrLeaveWithTheFinds()
    {
        using var run = new StageRun(Sample);
        var coins = Money(run, Coins);
        run.Player.Click("exit");
        run.Player.WaitFor("pauseTitle");
        run.Player.Click("stay");
        run.Player.WaitUntilGone("pauseTitle");

        // The chest is the one find of this run. Its 10 coins must appear among the prizes and be
        // added to the money, although the stage was left early.
        run.Walker.Use("chest");
        run.Player.Click("exit");
        run.Player.Click("leave");
        run.Player.WaitFor("prizes/10");
        run.Walker.GoHome();

        Assert.Equal(coins + 10, Money(run, Coins));
        AssertHallShowsSavedMoneys(run);
    }

    /// <summary>
    /// The energy is set just before the last act, so the two cases lie on both sides of the limit:
    /// 14 is just enough, and 13 is one short.
    /// </summary>
    [Theory]
    [InlineData(14, true)]
    [InlineData(13, false)]
    public void TheEnergyOfTheLastActCountsForTheThirdStar(int energy, bool isEarned)
    {
        const int ThirdStar = 5023;
        using var run = new StageRun(Bell, NamedPlayer.Beginner);
        run.Walker.GoTo("quiet_hall");
        run.Walker.Use("notices");
        run.SetEnergy(energy);

        run.Walker.Finish();

        // A star that was not earned may have no entry at all, which counts as 0.
        Assert.Equal(isEarned ? 1 : 0, run.Game.Logic.State.ExplorerState.Stages[Bell].Values.GetValueOrDefault(ThirdStar));
    }

    [Fact]
    public void PayingTheLastEnergyAtTheExitCompletesTheStage()
    {
        using var run = new StageRun(Bell);
        run.Walker.GoTo("quiet_hall");
        run.Walker.Use("notices");
        run.SetEnergy(1);
        var coins = Money(run, Coins);

        run.Walker.Finish();
        // Gives the energy dialog time to appear by mistake; checking at once could miss it.
        run.Player.Wait(2);
        Assert.True(run.Player.Sees("wonTitle") && !run.Player.Sees("staminaTitle"));
        run.Walker.GoHome();

        Assert.True(Money(run, Coins) > coins);
        AssertHallShowsSavedMoneys(run);
    }

    [Fact]
    public void EnergyThatRunsOutInABattleIsAskedForOnceTheBattleIsWon()
    {
        using var arena = Figures.Sparring([Blade], mobHealth: 1, Figures.Sootling);
        arena.Send(commands => commands.SetScorerValue(Gems, 50));
        arena.Begin();
        arena.Fighter.WaitForTurn();
        arena.Send(commands => commands.SetStamina(0));
        // The energy is gone in the middle of the battle, but the question must wait until the
        // fight is over.
        arena.Player.Wait(1);
        Assert.False(arena.Player.Sees("staminaTitle"));

        arena.Fighter.Fight();
        arena.Player.WaitFor("staminaTitle");
        arena.Player.Click("buy");
        arena.Player.Click("yes");
        arena.Player.WaitUntilGone("staminaTitle");

        // A second battle after the purchase shows that the stage really goes on.
        arena.Begin();
        arena.Fighter.Fight();
        Assert.True(new StageWalker(arena.Player).Settle());
    }

    private static long Money(StageRun run, int scorer) => run.Game.Logic.State.ScorersState.Values[scorer];

    private static void AssertHallShowsSavedMoneys(StageRun run)
    {
        run.Game.WaitForLevel();
        run.Player.Wait(3);
        // The texts are read before the restart and compared with the money after it. Keeping only
        // digits drops separators, so "1 234" becomes "1234".
        var shown = run.Player.FindAll("counter").Where(counter => counter.Get<MoneyItemView>() != null)
            .ToDictionary(counter => counter.Get<MoneyItemView>()!.Static!.ScorerId, counter => string.Concat(run.Player.TextOf(counter).Where(char.IsDigit)));

        run.Game.Restart();

        // Without this line an empty hall would pass, because the next check accepts a collection
        // without entries.
        Assert.Contains(Coins, shown.Keys);
        Assert.All(shown, money => Assert.Equal($"{Money(run, money.Key)}", money.Value));
    }
}
