using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Client.Battle;
using Client.Explorer;
using Client.Flow;
using Client.Framework.Windows;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Engine.Canvas;
using Engine.Objects;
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
            [Impact(ImpactType.ImpMobsAttack, ("orvan_id", attack["orvan_id"]!.DeepClone()), ("mobs", attack["mobs"]!.DeepClone()))],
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

    /// <summary>The living members as the logic has saved them, which does not depend on which frames have been played.</summary>
    public Dictionary<int, (int Health, int[] Buffs)> ReadSavedMembers()
    {
        using var saved = JsonDocument.Parse(Game.Preferences.GetText("stateProd")!);
        var battle = saved.RootElement.GetProperty(" battleState").EnumerateObject().First().Value;
        return battle.GetProperty("current_units").EnumerateObject().Concat(battle.GetProperty("current_mobs").EnumerateObject())
            .Where(member => member.Value.GetProperty("current_hp").GetSingle() > 0)
            .ToDictionary(
                member => int.Parse(member.Name),
                member => (
                    (int)member.Value.GetProperty("current_hp").GetSingle(),
                    member.Value.GetProperty("buffs").EnumerateObject().Select(buff => int.Parse(buff.Name)).ToArray()));
    }

    /// <summary>Compares figures, bars, buff icons, mana and the turn order with the state. The player must be about to choose.</summary>
    public void AssertScreenShowsState()
    {
        var saved = ReadSavedMembers();
        var queue = Battle.Initiative.Queue;
        Assert.Equal(saved.Keys.Order(), Fighter.Members.Select(member => member.GetId()!.Value).Order());
        Assert.Equal(saved.Keys.Order(), queue.Select(member => member.id).Order());
        foreach (var member in Fighter.Members)
        {
            var (health, buffs) = saved[member.GetId()!.Value];
            var shown = member.RequireModule<IHealthModule>();
            var bar = FindParts(member.Object, "segment").Average(segment => segment.Children.Max(fill => fill.Get<Image>()!.FillAmount));
            Assert.Equal(health, shown.CurrentHealth);
            Assert.Equal(Math.Min(1, (float)health / shown.MaxHealth), bar, tolerance: 0.06);
            Assert.Equal(buffs.Count(id => !Game.Logic.Static.BattleStatic.Buffs[id].Hidden), FindParts(member.Object, "buff").Count);
        }

        var portraits = Player.Sight.Find("strip/turn").Select(turn => turn.Children[3].GetInChildren<Image>()!.Picture!.Name);
        Assert.Equal(queue.Select(entry => Fighter.Members.WithId(entry.id)!.RequireModule<IParametersModule>().OrvanId + "_initiative"), portraits);
        Assert.StartsWith($"{IIC.Get<IExplorerData>().Mana.Value}/", Player.TextOf("mana/value"));
    }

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

    private static List<SceneObject> FindParts(SceneObject figure, string name) =>
        [.. figure.GetAllInChildren<RectTransform>().Select(part => part.Object).Where(part => part.Name == name)];

    private static JsonObject Map(JsonNode[] items) => new(items.Select((item, index) => KeyValuePair.Create($"{index}", (JsonNode?)item)));
}
