using System.Numerics;
using System.Text.Json.Nodes;
using Client.Battle;
using Client.Explorer;
using Client.Flow;
using Client.Framework.Windows;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Tests.Battle;

/// <summary>The test stage with a chosen team, on which any fight can be started.</summary>
internal sealed class Arena : IDisposable
{
    public const int Blade = 1901, Guard = 1902, Healer = 1903;

    private const int TestStage = 199;
    private const int DangerScorer = 5030;
    private const int UnlockId = 8999;
    private const int FirstFightId = 9000;

    /// <param name="fights">Lists the attack impacts for <see cref="Begin"/>; it may change the design data too.</param>
    /// <param name="danger">The strength of all foes in percent.</param>
    public Arena(int[] team, Func<JsonNode, IEnumerable<JsonNode>> fights, int danger = 100, Vector2? size = null, NamedPlayer who = NamedPlayer.Late)
    {
        Player = TestPlayer.Start(new(who)
        {
            Size = size ?? new(1920, 1080),
            PrepareDesign = design =>
            {
                var unlock = Impact(ImpactType.ImpStageAccess, ("stage_id", TestStage), ("access", (int)AccessType.Unlock));
                design["embed_impacts"]![$"{UnlockId}"] = new JsonObject { ["impact"] = unlock };
                foreach (var fight in fights(design).ToList())
                {
                    design["embed_impacts"]![$"{FirstFightId + FightCount++}"] = new JsonObject { ["impact"] = fight.DeepClone() };
                }
            },
        });
        Fighter = new Fighter(Player);
        try
        {
            Enter(team, danger);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public static IBattleController Battle => IIC.Get<IBattleController>();

    public static IReadOnlyList<AbstractMob> Mobs => IIC.Get<IEnemyControl>().CurrentTeam;

    public TestPlayer Player { get; }

    public Fighter Fighter { get; }

    public OffscreenGame Game => Player.Game;

    public int FightCount { get; private set; }

    public bool HasBattle => Game.Logic.State.BattleState.Data.Value != null;

    public static JsonNode Attack(params JsonNode[] mobs) =>
        new JsonObject { ["template_id"] = (int)ImpactType.ImpMobsAttack, ["orvan_id"] = "foes", ["mobs"] = Map(mobs) };

    public static JsonNode Mob(int id, int position, int wave = 1, JsonNode? onArrival = null)
    {
        var mob = new JsonObject { ["mob_id"] = id, ["wave"] = wave, ["position"] = position };
        if (onArrival != null)
        {
            mob["impact_init"] = onArrival;
        }

        return mob;
    }

    public static JsonNode Number(double value) => new JsonObject { ["template_id"] = (int)FormulaType.FormulaFloat, ["value"] = value };

    public static JsonNode Hurt(int points) => Impact(ImpactType.UnitImpHp, ("value", Number(-points)));

    public static JsonNode Buff(int id, int stacks) => Impact(ImpactType.UnitImpBuff, ("buff_id", id), ("value", Number(stacks)));

    public static JsonNode Script(params JsonNode[] impacts) => new JsonObject { ["template_id"] = (int)ImpactType.ImpContainer, ["block"] = Map(impacts) };

    public static JsonNode Impact(ImpactType type, params (string Key, JsonNode Value)[] fields) =>
        new JsonObject(fields.Select(field => KeyValuePair.Create(field.Key, (JsonNode?)field.Value))) { ["template_id"] = (int)type };

    /// <summary>Changes the health of the whole team, or of its units of one class.</summary>
    public static JsonNode ChangeHealth(int change, JsonNode? classId = null)
    {
        var impact = Impact(ImpactType.UnitImpHp, ("value", Number(change)));
        if (change > 0)
        {
            // As the springs of the real stages do.
            impact["condition"] = new JsonObject
            {
                ["template_id"] = (int)ConditionType.CondUnitHp,
                ["operator"] = (int)OperatorType.Less,
                ["value"] = Number(100),
            };
        }
        else if (classId != null)
        {
            impact["condition"] = new JsonObject { ["template_id"] = (int)ConditionType.CondUnitClass, ["class_id"] = classId.DeepClone() };
        }

        return Impact(
            ImpactType.UnitImpExecute,
            ("target", (int)ContextTargetType.AllAllies),
            ("condition_type", (int)ConditionTargetType.AllTargetsActivateAll),
            ("impact_unit", impact));
    }

    /// <summary>Kills the unit, and any other of its class.</summary>
    public static JsonNode Kill(JsonNode design, int unit) => ChangeHealth(-100_000, design["units"]![$"{unit}"]!["class_id"]);

    /// <summary>Every fight below the node, without the scripts that tell the story around it.</summary>
    public static IEnumerable<JsonNode> ListFights(JsonNode? node) => node switch
    {
        JsonObject attack when attack["mobs"] != null && (int?)attack["template_id"] == (int)ImpactType.ImpMobsAttack =>
        [
            Impact(ImpactType.ImpMobsAttack, ("orvan_id", attack["orvan_id"]!.DeepClone()), ("mobs", attack["mobs"]!.DeepClone())),
            .. attack.SelectMany(field => ListFights(field.Value)),
        ],
        JsonObject record => record.SelectMany(field => ListFights(field.Value)),
        _ => [],
    };

    public void Send(Action<ICommands> command) => Game.Loop.Enter(() => command(Game.Logic.Commands));

    public void Begin(int fight = 0)
    {
        RunScript(fight);
        Fighter.WaitForBattle();
    }

    /// <summary>Executes one of the listed impacts.</summary>
    public void RunScript(int index) => Send(commands => commands.CheatExecuteImpact(FirstFightId + index));

    public void FillMana() =>
        Send(commands => commands.SetScorerValue(Game.Logic.State.ScorersState.ManaIdStatic, IIC.Get<IExplorerData>().MaxMana));

    /// <summary>Compares the screen with the saved state. No turn may be playing.</summary>
    public void AssertScreenShowsState() => BattleScreen.AssertShows(Player, SavedBattle.Read(Game));

    public void Dispose() => Player.Dispose();

    private void Enter(int[] team, int danger)
    {
        Send(commands =>
        {
            for (var slot = 1; slot <= HardCodeIds.TeamSlots; slot++)
            {
                commands.SetUnitExplorer(0, slot);
            }

            foreach (var (index, unit) in team.Index())
            {
                commands.SetUnitExplorer(unit, index + 1);
            }

            commands.CheatExecuteImpact(UnlockId);
            commands.StartExplorer(TestStage);
            commands.SetScorerValue(DangerScorer, danger);
            Game.Services.Resolve<ITransactionService>().Initialize(new ExplorerInitalizer());
        });
        Game.WaitForLevel();
        Player.WaitUntil(() => !IIC.Get<IEnviromentControl>().IsChangingRoom, "the first room");
    }

    private static JsonObject Map(JsonNode[] items) => new(items.Select((item, index) => KeyValuePair.Create($"{index}", (JsonNode?)item)));
}
