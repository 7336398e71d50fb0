/*
 * Plays stages from a prepared player state and checks who stands in the team after a member
 * falls. Negative explorer positions are the reserve, with -1 first in line. One test fills it
 * before the fight and follows the newcomer into the next battle; the other empties it and waits
 * for the line spoken about the fallen traveller.
 */
using Client.Battle;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Hud.PaperWindRun;

namespace Client.Tests.Battle;

/// <summary>Travellers of the reserve who take the places of fallen ones after a victory.</summary>
public class ReserveTests
{
    private const int Osko = 1904, Kesta = 1907, SecondFight = 1130201;

    [Fact]
    public void AfterAVictoryTheFirstOfTheReserveRunsInSpeaksAndFightsOn()
    {
        using var player = Start(new(NamedPlayer.Late)
        {
            PrepareState = game =>
            {
                // The shortcut into a stage places only the team.
                foreach (var (unit, place) in new[] { (Kesta, -2), (Osko, -1) })
                {
                    game.Send(commands => commands.SetUnitExplorer(unit, place));
                    game.Rules.UnitsAccessor.FindUnit(unit)!.ExplorerPosition = place;
                }
            },
        });
        player.Send(commands => commands.CheatExecuteImpact(FellVetta));
        player.Wait(3);
        Assert.Equal(2, Team.Count);

        player.StartFight().Fight();
        player.WaitFor("Bet it was boring without me?");
        player.Wait(1.5);
        // Osko comes, not Kesta, though Kesta was placed first: position -1 goes before -2.
        Assert.Equal([3, Osko], [Team.Count, Team.WithId(Osko)?.GetId()]);
        Assert.InRange(player.PointOf(Team.WithId(Osko)!.Object).X, 0, player.ScreenSize.X / 2);

        // A second fight shows that the newcomer is among the logic's allies and has a battle
        // module, not just a place on screen.
        player.StartFight(SecondFight);
        Assert.Contains(Osko, player.Game.Logic.State.BattleState.Data.Value!.Allies.Keys);
        Assert.NotNull(Team.WithId(Osko)!.GetModule<Client.Personages.IBattleModule>());
    }

    [Fact]
    public void WithoutAReserveSomebodySaysUntilWhenTheFallenTravellerRests()
    {
        using var player = Start(new(NamedPlayer.Late)
        {
            PrepareState = game => Array.ForEach([-1, -2, -3], slot => game.Send(commands => commands.SetUnitExplorer(0, slot))),
            PrepareDesign = design =>
            {
                // The kill sits in the second foe's impact_init and that foe in wave 2, so Vetta
                // falls during the fight. AllEnemies counts from the foe's side and so reaches the
                // team.
                var kill = Arena.Kill(design, Vetta);
                kill["target"] = (int)ContextTargetType.AllEnemies;
                var foes = design["interactive_objects"]![$"{FirstFight}"]!["activations"]!["0"]!["impact"]!["mobs"]!;
                foes["2"]!["wave"] = 2;
                foes["2"]!["impact_init"] = kill;
            },
        });
        player.StartFight().Fight();
        player.WaitFor("Vetta is out of breath. She rests until the run ends.");
        Assert.Equal(2, Team.Count);
    }
}
