using System.Globalization;
using System.Text.Json.Nodes;
using Client.Battle;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Harness;
using RiziVuder.Data;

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

    /// <summary>Lets each foe whose ability is to be seen use that one in all its turns; null if there is none.</summary>
    public static Action<JsonNode>? FindDesignChange(IEnumerable<string> steps)
    {
        var abilities = steps.Select(step => step.Split(':')).Where(words => words is ["strike", _]).Select(words => words[1]).ToList();
        return abilities.Count == 0 ? null : design =>
        {
            foreach (var ability in abilities)
            {
                if (design["abilities"]![ability]?["params"]?["mob_id"] is { } mob)
                {
                    var use = new JsonObject { ["template_id"] = (int)ImpactType.UnitImpAbility, ["ability_id"] = int.Parse(ability, CultureInfo.InvariantCulture) };
                    design["mobs"]![$"{mob}"]!["ai"] = use;
                }
            }
        };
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

    /// <summary>
    /// Fights until it is the owner's turn. A foe then acts by itself; for a traveller, fills up the mana and uses the ability on the first
    /// possible target.
    /// </summary>
    private static void Strike(TestPlayer player, int abilityId)
    {
        var game = player.Game;
        if (game.Logic.Static.UnitsStatic.Abilities.GetValueOrDefault(abilityId)?.Params is not { } ability)
        {
            throw game.Fail($"The design data have no ability {abilityId}");
        }

        var fighter = new Fighter(player);
        fighter.WaitForBattle();
        if (ability.MobId != 0)
        {
            WaitForFoe(player, fighter, ability.MobId);
            return;
        }

        while (fighter.WaitForTurn() && IIC.Get<IBattleController>().Initiative.Current.id != ability.UnitId)
        {
            fighter.TakeTurn();
        }

        if (!Fighter.IsInBattle)
        {
            throw game.Fail($"The battle ended before a turn of {game.Logic.Static.UnitsStatic.Units[ability.UnitId].OrvanId}, who may not be in the team");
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

    /// <summary>Runs until a foe of that kind begins its move. Meanwhile the team strikes others, if it can, and only with base attacks.</summary>
    private static void WaitForFoe(TestPlayer player, Fighter fighter, int mobId)
    {
        var battle = IIC.Get<IBattleController>();
        while (battle.CurrentTurn is not (inProgress: true, isUnit: false) || !IsOfKind(battle.Initiative.Current.id))
        {
            if (!Fighter.IsInBattle)
            {
                throw player.Game.Fail($"The battle ended before a turn of {player.Game.Logic.Static.ExplorerStatic.Mobs[mobId].OrvanId}, which may not be in it");
            }

            if (Fighter.Targets.Count == 0)
            {
                player.Game.Step();
            }
            else if (!fighter.PassLessons())
            {
                fighter.Choose(AbilityType.BaseAttack);
                fighter.Strike(Fighter.Targets.Find(target => target.Get<AbstractPersonage>()?.GetId() is { } id && !IsOfKind(id)) ?? Fighter.Targets[0]);
            }
        }

        bool IsOfKind(int id) => player.Game.Logic.State.BattleState.Data.Value?.Enemies.GetValueOrDefault(id)?.StaticId == mobId;
    }
}
