using System.Numerics;
using System.Text.Json.Nodes;
using Client.Explorer;
using Client.Flow;
using Client.Framework.Windows;
using Client.Scenes;
using CoreGameplay;
using Harness;
using RiziVuder.Data;
using Simulation;

namespace Client.Tests.Scenes;

/// <summary>A player on a stage whose foes are so weak that every fight is short.</summary>
internal sealed class StageRun : IDisposable
{
    public const int Landing = 101;
    public const int Gatehouse = 102;
    public const int Bell = 111;
    public const int PaperWind = 113;
    public const int Docks = 122;
    public const int ColdKiln = 123;
    public const int GreatLantern = 129;
    public const int Sample = 199;

    public const int Blade = 1901, Guard = 1902, ShadowPlayer = 1906;

    private const int DangerScorer = 5030;
    private const int Nobody = 0;
    private const int MostPerkStars = 2;

    /// <param name="team">Unit ids by slot. With a team, the stage is entered as on the player's first visit.</param>
    public StageRun(
        int stageId, NamedPlayer who = NamedPlayer.Late, Vector2? size = null, int[]? team = null, bool takesLastChoice = false, string language = "en")
    {
        Player = TestPlayer.Start(new(who, language)
        {
            Size = size ?? new(1920, 1080),
            DownloadsBundles = who >= NamedPlayer.Midgame,
            PrepareDesign = WeakenFoes,
            PrepareState = team == null ? null : game => ForgetVisits(game, stageId),
        });
        try
        {
            Enter(stageId, team);
            Walker = new StageWalker(Player) { TakesLastChoice = takesLastChoice }.WaitForStage();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public static IUnitsControl Team => IIC.Get<IUnitsControl>();

    public static StageCamera Camera => IIC.Get<IRuntimeDataStorage>().Get<StageCamera>();

    public static int Energy => IIC.Get<IExplorerData>().Stamina.Value!.Value;

    public TestPlayer Player { get; }

    public StageWalker Walker { get; }

    public OffscreenGame Game => Player.Game;

    public void SetEnergy(int energy) => Game.Loop.Enter(() => Game.Logic.Commands.SetStamina(energy));

    /// <summary>The pixel in the middle of a thing's tap area, whether it takes taps or not.</summary>
    public Vector2 PointOn(string thing) => Player.Sight.CenterOf(StageWalker.Thing(thing).GetInChildren<TapActivation>()!.Object);

    public void Dispose() => Player.Dispose();

    public static void WeakenFoes(JsonNode? node)
    {
        if (node is JsonObject impact && impact["parameter"]?.ToString() == $"{DangerScorer}")
        {
            impact["value"] = new JsonObject { ["template_id"] = (int)FormulaType.FormulaFloat, ["value"] = 5 };
        }

        foreach (var child in node is JsonObject members ? members.Select(member => member.Value) : node as JsonArray ?? [])
        {
            WeakenFoes(child);
        }
    }

    private static void ForgetVisits(ContentGame game, int stageId)
    {
        var stage = game.Rules.ExplorerAccessor.GetStage(stageId);
        stage.IsUnlock = true;
        stage.Values.Clear();
        stage.ObjectAvailibility.Clear();
        stage.Rooms.Clear();
    }

    private void Enter(int stageId, int[]? team)
    {
        if (team == null)
        {
            Game.EnterStage(stageId);
            return;
        }

        Game.Loop.Enter(() =>
        {
            foreach (var (index, unit) in Enumerable.Repeat(Nobody, HardCodeIds.TeamSlots).Index().Concat(team.Index()))
            {
                Game.Logic.Commands.SetUnitExplorer(unit, index + 1);
            }

            // A stage may ask for the same skill twice.
            foreach (var perk in Game.Logic.Static.UnitsStatic.Perks.Values.Where(perk => team.Contains(perk.UnitId)))
            {
                Game.Logic.Commands.SetPerkStars(perk.UnitId, perk.Id, MostPerkStars);
            }

            Game.Logic.Commands.StartExplorer(stageId);
            Game.Services.Resolve<ITransactionService>().Initialize(new ExplorerInitalizer(), _ => { });
        });
        Game.WaitForLevel();
    }
}
