using System.Globalization;
using Client.Battle;
using Client.Hud;
using Client.Scenes;
using Harness;

namespace Preview;

/// <summary>What the player does before the picture is drawn.</summary>
internal static class Steps
{
    public const string Usage = "[TEXT-OR-ID | tap:THING | strike:ABILITY-ID | wait:SECONDS]...";

    public static void Take(TestPlayer player, IEnumerable<string> steps)
    {
        foreach (var step in steps)
        {
            switch (step.Split(':'))
            {
                case ["wait", var seconds]:
                    player.Wait(double.Parse(seconds, CultureInfo.InvariantCulture));
                    break;
                case ["tap", var thing]:
                    Tap(player, thing);
                    break;
                case ["strike", var ability]:
                    Strike(player, int.Parse(ability, CultureInfo.InvariantCulture));
                    break;
                default:
                    player.Click(step);
                    break;
            }
        }
    }

    private static void Tap(TestPlayer player, string thing)
    {
        var walker = new StageWalker(player).WaitForStage();
        var control = $"{StageWalker.Room}-thing-{thing}/tap";

        // The walker would also fight what it meets, and a strike needs its battle.
        if (player.CanClick(control))
        {
            player.Click(control);
        }
        else
        {
            walker.Tap(thing);
        }
    }

    /// <summary>Fights until it is the owner's turn, fills up the mana and uses the ability on the first possible target.</summary>
    private static void Strike(TestPlayer player, int abilityId)
    {
        var game = player.Game;
        var ability = game.Logic.Static.UnitsStatic.Abilities[abilityId].Params!;
        var fighter = new Fighter(player);
        fighter.WaitForBattle();
        while (fighter.WaitForTurn() && IIC.Get<IBattleController>().Initiative.Current.id != ability.UnitId)
        {
            fighter.TakeTurn();
        }

        if (!Fighter.IsInBattle)
        {
            throw game.Fail($"The battle ended before a turn of {ability.UnitId}, who may not be in the team");
        }

        fighter.PassLessons();
        game.Loop.Enter(() =>
        {
            game.Logic.Commands.SetScorerValue(game.Logic.State.ScorersState.ManaIdStatic, game.Logic.Static.SettingsStatic.PlayerSettings!.ManaMax);

            // The ability buttons compare the mana only when a turn begins.
            IIC.Get<IUIController>().UpdateForBattleTurn();
        });
        player.Wait(1);
        fighter.Choose(ability.Mode);
        fighter.Strike(Fighter.Targets[0]);
    }
}
