/*
 * Follow-up actions are queued, not nested: impact handlers registered in the constructor only
 * enqueue a step, and Send works off that queue once the command's frames have executed. Steps
 * call Send again, so an outside call returns only when the whole chain of rooms, cut-scenes and
 * activations has run dry. Field receives Send as a delegate, while Sandbox is a separate context
 * for trying things out. ReplaceTeam and ChangeTeam use no command and edit the state through
 * Change.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Simulation.Battles;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Simulation;

/// <summary>
/// Runs the game headless and does the client's work immediately after each command: applies the changes, plays cut-scenes, moves the
/// team to the next room and ends a finished run.
/// </summary>
public sealed class ContentGame : ContentHost
{
    // Enough for the first star of any unit.
    private const int EnoughShards = 1000;

    /// <summary>
    /// Filled by impact handlers while a command is still running and emptied only by Send, so no
    /// follow-up command starts inside another one.
    /// </summary>
    private readonly Queue<Action> _nextSteps = new();
    private readonly Lazy<BattleSandbox> _sandbox;

    public ContentGame(byte[] content, int seed, string state = NewPlayer)
        : base(content, seed, state)
    {
        // Built on first access. It shares the game's clock but has its own Random from the same
        // seed, so draws in the sandbox don't shift the random sequence of the real game.
        _sandbox = new(() =>
        {
            var environment = new HostEnvironment { Clock = Clock, Random = new Random(seed) };
            return new(CreateSandbox(environment), environment);
        });
        Field = new(Rules, Game.Logics, Send, Environment.Random);
        var impacts = Game.Logics.ImpactController;
        impacts.RegisterImpact<IImpactMoveTeamData>(ImpactType.ImpMoveTeam, (move, _) => _nextSteps.Enqueue(() => EnterRoom(move.RoomId)));
        impacts.RegisterImpact<IImpactCutSceneData>(ImpactType.ImpCutScene, (scene, _) => _nextSteps.Enqueue(() => PlayCutScene(scene.CutSceneId)));
        impacts.RegisterImpact<IImpact>(ImpactType.ImpCompleteStage, (_, _) => _nextSteps.Enqueue(() =>
            Send(commands => commands.EndExplorer([], LogExplorerType.FinishImpact))));
        impacts.RegisterImpact<IImpactActivateInteractiveObject>(ImpactType.ImpActivateInteractive, (next, _) => _nextSteps.Enqueue(() =>
            Send(commands => commands.ActivationObject(next.InteractiveObjectId, 0, null, null))));
    }

    public InternalAdditionalLogics Logics => Game.Logics;

    public Battlefield Field { get; }

    public BattleSandbox Sandbox => _sandbox.Value;

    public void Send(Action<ICommands> command)
    {
        command(Game.Commands);
        Array.ForEach(Game.Logic.GetCutSceneResults(), frame => frame.Execute());
        Show();
        // A step usually calls Send itself, and that inner call empties the rest of the queue
        // before the step goes on. The outer loop then finds nothing left.
        while (_nextSteps.TryDequeue(out var step))
        {
            step();
        }
    }

    /// <summary>Replaces the team and its reserve by these units, each grown like the middle member of the old team.</summary>
    public void ReplaceTeam(IReadOnlyList<int> unitIds) => Change(() =>
    {
        var units = Rules.UnitsAccessor;
        // Positive values mark the team, the others the reserve. ElementAt(1) takes the second
        // lowest sum of level and ability levels, which is the middle of three, and throws if the
        // team has fewer than two members. This must happen before LastTeam is cleared.
        var model = units.State.LastTeam
            .Where(member => member.Value > 0)
            .Select(member => units.GetUnit(member.Key).Data)
            .OrderBy(unit => unit.Level + unit.Abilities.Sum(ability => ability.Value))
            .ElementAt(1);
        units.State.LastTeam.Clear();
        foreach (var (index, id) in unitIds.Index())
        {
            units.AddUnitShard(id, EnoughShards);
            // First throws if the state has no entry for the id, so the shards are granted before
            // the lookup.
            var unit = units.State.Units.First(known => known.Id == id);
            units.UpgradeNullRatity(unit);
            CopyGrowth(model, unit);
            // Positions start at 1 because only positive values count as team: ids 7 and 9 get 1
            // and 2, and nobody lands in the reserve.
            units.State.LastTeam[id] = index + 1;
        }
    });

    /// <summary>Changes each member of the team, without the reserve.</summary>
    public void ChangeTeam(Action<IUnitData> change) => Change(() =>
    {
        // ToList takes a snapshot, so the callback may alter LastTeam without breaking the loop.
        foreach (var member in Rules.UnitsAccessor.State.LastTeam.Where(member => member.Value > 0).ToList())
        {
            change(Rules.UnitsAccessor.GetUnit(member.Key).Data);
        }
    });

    public bool Holds(ICondition? condition) => Game.Logic.CheckUnit(condition, -1);

    public int Calculate(IFormula? formula) => Rules.FormulaController.CalculateWhole(formula, (IImpactContext?)null);

    public long Count(int scorer, int stage = 0) => Logics.ScorersLogic.GetScorer(scorer, stage);

    /// <summary>A counter of a stage, by its label.</summary>
    public long Count(string label, int stage) => Count(Rules.ScorersAccessor.GetScorer(label)!.Id, stage);

    public bool CanPay(IEnumerable<IPrice?> prices)
    {
        // CheckPrices reports a price that can't be paid by throwing. Only
        // InvalidOperationException becomes false; other exceptions reach the caller.
        try
        {
            Rules.ScorersAccessor.CheckPrices(prices, Rules.FormulaController);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    public void EnterRoom(int roomId)
    {
        // Steps queued by SetRoom finish before the room's RoomsInit activation is sent, because
        // each Send empties the queue.
        Send(commands => commands.SetRoom(roomId));
        Send(commands => commands.Activation(ExplorerImpactType.RoomsInit, roomId, new() { Room = Rules.ExplorerAccessor.Rooms[roomId].OrvanId }));
    }

    private static void CopyGrowth(IUnitData model, IUnitData unit)
    {
        (unit.Level, unit.Stars, unit.EquipmentStars, unit.FamiliarUnlock) = (model.Level, model.Stars, model.EquipmentStars, true);
        // ToArray allows for model and unit being the same object, when writing would change the
        // collection being enumerated. Entries that only the unit has stay as they are.
        foreach (var (kind, level) in model.Abilities.ToArray())
        {
            unit.Abilities[kind] = level;
        }

        foreach (var (slot, item) in model.Equipment.ToArray())
        {
            unit.Equipment[slot] = item;
        }
    }

    private void PlayCutScene(int id)
    {
        // Commands take the position in this sorted array, not the frame's key: keys 10, 20 and 30
        // become 0, 1 and 2.
        ICutSceneType[] frames = [.. Rules.CutSceneAccessor.GetCutScene(id)!.Frames.OrderBy(frame => frame.Key).Select(frame => frame.Value)];
        for (var index = 0; index < frames.Length; index++)
        {
            // Checked just before each frame, so the commands of earlier frames can decide whether
            // a later one plays.
            if (!Holds(frames[index].Condition))
            {
                continue;
            }

            var frame = index;
            Send(commands => commands.SetCutScene(id, LogTutorialType.Execute, frame));
            // Impact frames need this extra command between Execute and Complete. Whatever it
            // queues has run before Complete is sent.
            if (frames[index].Data!.TemplateLabel == CutSceneType.Impact)
            {
                Send(commands => commands.RunCutSceneImpact(id, frame));
            }

            Send(commands => commands.SetCutScene(id, LogTutorialType.Complete, frame));
        }
    }
}
