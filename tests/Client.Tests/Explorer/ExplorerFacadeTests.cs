/*
 * Tests the explorer facade in a running game: activating things, leaving, empty stamina, buffs
 * and the reporting of battles. Each test builds an Arena whose design it alters first, then calls
 * the facade inside the game loop or plays through the arena's helpers. The scorer named Counter
 * serves as a trace: scripts set or raise it, and the tests read from it what has run and when.
 * EventRecorder collects the statistics, and ReadUpload reads what reached the server's database.
 */
using System.Text.Json.Nodes;
using Client.Explorer;
using Client.Tests.Battle;
using Harness;
using Microsoft.Data.Sqlite;
using RiziVuder.Data;
using Statistic;
using static Client.Tests.Battle.Arena;

namespace Client.Tests.Explorer;

public class ExplorerFacadeTests
{
    private const int Chest = 1990102, Sootling = 2001;
    private const int Counter = 5042, Stamina = 5010;

    [Fact]
    public void AutomaticActivationsRunInOrderOfTheirKeysAndLeavingWaitsForThem()
    {
        // The keys are given out of order, and the middle one is delayed by 1.5 seconds, so
        // running by key differs both from the order of writing and from the order of finishing.
        using var arena = WithChest((5, Script(Impact(ImpactType.ImpDelay, ("value", Number(1.5))), SetCounter(5))), (2, SetCounter(2)), (9, SetCounter(9)));
        var facade = arena.Game.Services.Resolve<ExplorerFacade>();
        List<long> seen = [];

        arena.Game.Loop.Enter(() =>
        {
            facade.InteractiveActivation(Chest, ActivationTriggerType.TapObject, _ => seen.Add(arena.Game.Logic.State.ScorersState.Values[Counter]));
            // Leaving is requested in the same Enter as the activation, while the delayed step is
            // still to come.
            facade.LeaveExplorer(LeaveCode.Cancel, null);
        });
        // 1.2 seconds is less than the delay: key 2 has run, key 5 has not, and the end window
        // must still be missing.
        arena.Player.Wait(1.2);
        Assert.Equal([2], seen);
        Assert.False(arena.Player.Sees("stay"));

        arena.Player.WaitFor("stay");
        Assert.Equal([2, 5, 9], seen);
    }

    [Fact]
    public void AThingThatIsBeingActivatedTakesNoOtherClick()
    {
        using var arena = WithChest((0, Script(Impact(ImpactType.ImpDelay, ("value", Number(1.5))), Count())));
        var walker = new StageWalker(arena.Player).WaitForStage();

        walker.Tap("chest");
        // The second tap falls within the 1.5 seconds of the first activation. The longer wait
        // after it would let a wrongly accepted tap count as well.
        arena.Player.Wait(0.8);
        walker.Tap("chest");
        arena.Player.Wait(4);

        Assert.Equal(1, arena.Game.Logic.State.ScorersState.Values[Counter]);
    }

    [Fact]
    public void AFailingActivationNeitherBlocksLeavingNorKeepsItsTarget()
    {
        using var arena = new Arena([Blade], design =>
        {
            // Makes the activation depend on a perk, which leads to the logged failure expected
            // below.
            design["interactive_objects"]![$"{Chest}"]!["activations"]!["0"]!["source"] = new JsonObject { ["perk_class_id"] = 1, ["perk_level"] = 1 };
            return [];
        });
        var facade = arena.Game.Services.Resolve<ExplorerFacade>();
        arena.Game.Log.Expect("without perk");

        arena.Game.Loop.Enter(() =>
        {
            facade.InteractiveActivation(Chest, ActivationTriggerType.TapObject, _ => Assert.Fail("The activation has failed"));
            facade.LeaveExplorer(LeaveCode.Cancel, null);
        });

        // A target left behind would still mark the chest as in use after the failure.
        Assert.Null(((ExplorerData)facade.ExplorerData).TargetObject);
        arena.Player.WaitUntil(() => arena.Player.Sight.Find("stay").Count > 0, "the end window");
    }

    [Fact]
    public void EmptyStaminaWaitsForCutScenesAndBattlesAndIsRaisedOnce()
    {
        using var arena = new Arena([Blade], _ => [Attack(Mob(Sootling, 1))], danger: 10);
        var facade = arena.Game.Services.Resolve<ExplorerFacade>();
        var raised = 0;
        facade.NullStamina += () => raised++;

        facade.Controller.HasCutScene = true;
        arena.Send(commands => commands.SetScorerValue(Stamina, 0));
        arena.Player.Wait(1);
        // The battle begins before the cut scene is lifted, so at each moment one of the two holds
        // the event back. In the other order it could be raised in between.
        arena.Begin();
        facade.Controller.HasCutScene = false;
        arena.Fighter.WaitForTurn();
        Assert.Equal(0, raised);

        arena.Fighter.Fight();
        arena.Player.WaitFor("buy");
        Assert.Equal(1, raised);
    }

    [Fact]
    public void GroupBuffsFollowTheStateWithOneEntryEach()
    {
        const int Courage = 505;
        int[] values = [2, 3];
        using var arena = new Arena([Blade], _ => values.Select(value => Impact(ImpactType.ImpBuff, ("buff_id", Courage), ("value", Number(value)))));
        var buffs = arena.Game.Services.Resolve<ExplorerFacade>().ExplorerData.PlayerBuffs;

        var stacks = values.Select((_, script) =>
        {
            // The script runs inside the projection, so each text shows the buffs right after its
            // own impact. The second result is 3 and not 5: the stack follows the state and is not
            // added up, and no second entry appears.
            arena.RunScript(script);
            return string.Join(",", buffs.Select(buff => $"{buff.StaticData.Id}x{buff.CountStack.Value}"));
        });

        Assert.Equal(["505x2", "505x3"], stacks.ToList());
    }

    [Fact]
    public void ABattleIsReportedAndUploadedAndItsPreviewsLeaveNoTrace()
    {
        using var arena = new Arena([Blade], _ => [Attack(Mob(Sootling, 1), Mob(Sootling, 2))], danger: 10);
        var events = new EventRecorder();
        StatisticHandler.AddStatisticSystem(events);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        // The saved text and the number of events are noted before the preview, so that any trace
        // of it shows as a difference.
        var saved = arena.Game.Preferences.GetText("stateProd");
        var reported = events.Sent.Count;

        arena.Game.Loop.Enter(() =>
        {
            var commands = arena.Game.Services.Resolve<ExplorerFacade>().BattleCommands;
            // The preview should predict a blow that takes all the health of everyone but Blade,
            // written as negative changes.
            var lethal = SavedBattle.Read(arena.Game).Members.Where(member => member.Key != Blade)
                .ToDictionary(member => member.Key, member => -member.Value.Health);
            Assert.Equal(lethal, commands.CalculateResultAbility(Blade, 19011, IBattleCommands.NoTarget));
        });
        Assert.Equal(saved, arena.Game.Preferences.GetText("stateProd"));
        Assert.Equal(reported, events.Sent.Count);

        // A recognisable value that the upload after the fight must contain, which proves that the
        // current state was sent.
        arena.Send(commands => commands.SetScorerValue(Counter, 777));
        arena.Fighter.Fight();
        Assert.Contains($"\"{Counter}\":777", ReadUpload(arena));
        Assert.Equal([new("room_id", 19901)], Assert.Single(events.Sent, sent => sent.EventId == "start_battle").Params);
        var end = Assert.Single(events.Sent, sent => sent.EventId == "complete_battle").Params;
        Assert.Equal([new("room_id", 19901), new("win", true)], end.Take(2));
        Assert.InRange((long)end[2].Value, 3, 30);
    }

    private static string ReadUpload(Arena arena)
    {
        // Without pooling, disposing of the connection really closes it, so no handle to the
        // server's database is kept.
        using var database = new SqliteConnection($"Data Source={Path.Combine(arena.Game.ServerFolder, "players.db")};Pooling=False");
        database.Open();
        using var query = new SqliteCommand("SELECT state FROM accounts", database);
        // Takes the first column of the first row, so it relies on the arena's player being the
        // account found there.
        return (string)query.ExecuteScalar()!;
    }

    private static JsonNode SetCounter(int value) =>
        Impact(ImpactType.ImpChangeData, ("parameter", Counter), ("operator", (int)OperationType.Set), ("value", Number(value)));

    /// <summary>
    /// Adds instead of setting, so that a repeated activation shows as 2.
    /// </summary>
    private static JsonNode Count() =>
        Impact(ImpactType.ImpChangeData, ("parameter", Counter), ("operator", (int)OperationType.Add), ("value", Number(1)));

    /// <summary>
    /// Replaces the chest's activations with the given ones, stored in the order of the arguments
    /// and not of their keys. They borrow the settings of the activation with key 0, which must
    /// therefore be read before the clearing.
    /// </summary>
    private static Arena WithChest(params (int Key, JsonNode Impact)[] activations) => new([Blade], design =>
    {
        var stored = design["interactive_objects"]![$"{Chest}"]!["activations"]!.AsObject();
        var settings = stored["0"]!["settings"]!;
        stored.Clear();
        foreach (var (key, impact) in activations)
        {
            // A JSON node can have only one parent, so each activation gets its own copy of the
            // settings.
            stored[$"{key}"] = new JsonObject { ["id"] = key, ["settings"] = settings.DeepClone(), ["impact"] = impact };
        }

        return [];
    });

    private sealed class EventRecorder : IStatisticProvider
    {
        /// <summary>
        /// Holds the events in the order of sending, so a count taken earlier shows whether more
        /// have come.
        /// </summary>
        public List<StatEvent> Sent { get; } = [];

        public void SendEvent(StatEvent statEvent) => Sent.Add(statEvent);

        public void Dispose()
        {
        }
    }
}
