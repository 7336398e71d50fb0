using System.Numerics;
using System.Text.Json.Nodes;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Engine.Canvas;
using Engine.Objects;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Tests.Hud;

/// <summary>A run of Vetta, Goran and Ilma through the Temple of the Paper Wind, for tests of what is shown over a stage.</summary>
internal static class PaperWindRun
{
    public const int Stage = 113, FirstFight = 1130101, Mill = 1130102, Letter = 1130301;
    public const int Vetta = 1901;

    /// <summary>A script for <see cref="ICommands.CheatExecuteImpact"/>: applies the courage buff to the whole team.</summary>
    public const int EncourageTeam = 900;

    /// <summary>Another such script: takes all health of one traveller.</summary>
    public const int FellOne = 901;

    /// <summary>Like <see cref="FellOne"/>, for the traveller of the blade class.</summary>
    public const int FellVetta = 902;

    /// <summary>Another such script: moves Vetta to the reserve.</summary>
    public const int BenchVetta = 903;

    private const int Courage = 514, Blades = 1;

    public static List<AbstractUnit> Team => IIC.Get<IUnitsControl>().CurrentTeam;

    /// <summary>Enters the stage directly and waits until the team can walk.</summary>
    public static TestPlayer Start(GameOptions? options = null, int stage = Stage)
    {
        options ??= new();
        var player = TestPlayer.Start(options with
        {
            PrepareDesign = design =>
            {
                AddScripts(design["embed_impacts"]!);
                options.PrepareDesign?.Invoke(design);
            },
        });
        player.Game.EnterStage(stage);
        new StageWalker(player).WaitForStage();
        return player;
    }

    /// <summary>Activates a thing as a tap or a contact would, wherever the team stands.</summary>
    public static void Activate(this TestPlayer player, int thing, ActivationTriggerType trigger = ActivationTriggerType.TapObject) =>
        player.Game.Loop.Enter(() => IIC.Get<IExplorerCommands>().InteractiveActivation(thing, trigger, _ => { }));

    public static void Send(this TestPlayer player, Action<ICommands> command) => player.Game.Loop.Enter(() => command(player.Game.Logic.Commands));

    public static void SetMana(this TestPlayer player, int mana) =>
        player.Send(commands => commands.SetScorerValue(player.Game.Logic.State.ScorersState.ManaIdStatic, mana));

    /// <summary>Starts a fight and returns at the player's first turn.</summary>
    public static Fighter StartFight(this TestPlayer player, int thing = FirstFight)
    {
        player.Activate(thing, ActivationTriggerType.ContractGroup);
        var fighter = new Fighter(player);
        fighter.WaitForBattle();
        fighter.WaitForTurn();
        player.Wait(0.6);
        return fighter;
    }

    public static void OpenPanel(this TestPlayer player, AbstractPersonage character) => player.HoldAt(player.PointOf(character.Object), 0.8);

    /// <summary>Clicks the sky, which closes any popup.</summary>
    public static void ClickOutside(this TestPlayer player)
    {
        player.ClickAt(player.ScreenSize * new Vector2(0.5f, 0.13f));
        player.Wait(0.2);
    }

    public static string? PictureName(this SceneObject image) => image.Get<Image>()!.Picture?.Name;

    private static void AddScripts(JsonNode scripts)
    {
        scripts[$"{EncourageTeam}"] = JsonNode.Parse($$"""
            { "impact": { "template_id": {{(int)ImpactType.ImpBuff}}, "buff_id": {{Courage}},
              "value": { "template_id": {{(int)FormulaType.FormulaFloat}}, "value": 1 } } }
            """);
        scripts[$"{FellOne}"] = JsonNode.Parse($$"""
            { "impact": { "template_id": {{(int)ImpactType.UnitImpExecute}}, "target": {{(int)ContextTargetType.AllAllies}},
              "condition_type": {{(int)ConditionTargetType.FirstRandomTargetsActivate}},
              "impact_unit": { "template_id": {{(int)ImpactType.UnitImpHp}},
                "value": { "template_id": {{(int)FormulaType.FormulaFloat}}, "value": -9999 } } } }
            """);
        scripts[$"{FellVetta}"] = scripts[$"{FellOne}"]!.DeepClone();
        scripts[$"{FellVetta}"]!["impact"]!["impact_unit"]!["condition"] =
            new JsonObject { ["template_id"] = (int)ConditionType.CondUnitClass, ["class_id"] = Blades };
        scripts[$"{BenchVetta}"] = JsonNode.Parse($$"""
            { "impact": { "template_id": {{(int)ImpactType.ImpUnitSetSlot}}, "unit_id": {{Vetta}}, "slot": -1 } }
            """);
    }
}
