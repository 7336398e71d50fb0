/*
 * Plays one run through a stage with the game's commands, one activated object at a time. Play
 * asks FindNext for an object and an activation index, sends them, fights any battle that this
 * starts, and repeats until the state says that the run is over. FindNext follows no fixed plan:
 * it reads the live state on each step and uses FindWay to keep back the energy for the way to the
 * exit. The sets _used and _seen steer its choices and are not cleared, so an instance serves a
 * single run.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using Simulation.Battles;
using Simulation.Fighters;

namespace Simulation;

/// <summary>
/// A run through a stage by a player who knows the map. A curious player visits every room and tries everything that the energy allows;
/// otherwise the player goes straight to the exit and rests only when somebody is hurt.
/// </summary>
public sealed class Walk(ContentGame game, int stageId, bool isCurious, IFighter fighter)
{
    private const int MaxSteps = 300;
    /// <summary>
    /// Share of the full health below which a unit counts as hurt: with a maximum of 100, 74 is
    /// hurt and 75 is not.
    /// </summary>
    private const double Hurt = 0.75;

    /// <summary>
    /// Only the harmless things are checked against this; ways and fights may be activated again.
    /// </summary>
    private readonly HashSet<int> _used = [];
    /// <summary>
    /// Play adds the current room only after FindNext has chosen, so on a first visit it is still
    /// missing here during the choice.
    /// </summary>
    private readonly HashSet<int> _seen = [];
    private readonly List<Fight> _fights = [];

    /// <summary>The fights so far, in their order.</summary>
    public IReadOnlyList<Fight> Fights => _fights;

    private ExplorerAccessor Explorer => game.Rules.ExplorerAccessor;

    /// <summary>
    /// Read anew on each use, because activations change it; the cast drops a fraction, so 7.9
    /// counts as 7.
    /// </summary>
    private int Energy => (int)Explorer.GetStage(stageId).Values[game.Rules.ScorersAccessor.StaminaId];

    /// <summary>Returns whether the team reached the goal.</summary>
    public bool Play()
    {
        game.Send(commands => commands.MoveToExplorer(stageId));
        game.Send(commands => commands.Activation(ExplorerImpactType.StageInit, stageId, null));
        game.EnterRoom(Explorer.Stages[stageId].StartRoomId);
        for (var step = 0; Explorer.State.IsRun; step++)
        {
            // A choice that changes nothing would be made again and again, so after 300
            // activations the run fails loudly instead of hanging.
            if (step == MaxSteps)
            {
                throw new InvalidOperationException($"No way leads out of stage {stageId}, room {Explorer.State.RoomId}");
            }

            var (item, index) = FindNext();
            // Nothing is left to do and no exit can be found from here, so the run is given up.
            if (item == null)
            {
                game.Send(commands => commands.EndExplorer([], LogExplorerType.FinishStamina));
                return false;
            }

            _seen.Add(Explorer.State.RoomId);
            _used.Add(item.Id);
            // Nothing was sent since FindActivation looked, so this finds the same perk again.
            var perk = FindPerk(item.Activations[index].Source);
            game.Send(commands => commands.ActivationObject(item.Id, index, perk, null));
            // The state tells whether a battle began, whatever the object's icon; after a win the
            // loop simply goes on.
            if (game.Rules.BattleAccessor.State.Data != null && !Play(new Fight(game, fighter)))
            {
                game.Send(commands => commands.EndExplorer([], LogExplorerType.FinishLose));
                return false;
            }
        }

        return true;
    }

    private bool Play(Fight fight)
    {
        // Added before the outcome is known, because the caller counts the turns of lost fights
        // too.
        _fights.Add(fight);
        return fight.Play();
    }

    private (IInteractiveObject? Item, int Index) FindNext()
    {
        var room = Explorer.State.RoomId;
        var things = GetThings(room).ToList();
        // Foes come before everything else and without a look at the energy; in a hurry only the
        // impassable ones are fought.
        if (things.Find(thing => IsFight(thing) && (isCurious || thing.Impassable)) is { } foes)
        {
            return (foes, 0);
        }

        // The cost of the way to the exit is set aside first; other things may only use what
        // remains.
        var (home, wayHome) = FindWay(room, other => GetThings(other).Any(thing => thing.IconType == IconType.Exit));
        foreach (var thing in things.Where(thing => !_used.Contains(thing.Id) && IsHarmless(thing)))
        {
            if (FindActivation(thing, Energy - home) is { } index)
            {
                return (thing, index);
            }
        }

        // The current room must be excluded, or the search would end there at once without a first
        // step. Only that first step is taken now. It costs no more than the whole distance, so
        // the energy left after it still covers the way from there to the exit.
        if (isCurious && FindWay(room, other => !_seen.Contains(other) && other != room) is (var distance, { } way)
            && distance + FindWay(GetTarget(way), other => GetThings(other).Any(thing => thing.IconType == IconType.Exit)).Distance < Energy)
        {
            return (way, 0);
        }

        // In the exit's own room there is no first step, so the exit itself is taken.
        return (wayHome ?? things.Find(thing => thing.IconType == IconType.Exit), 0);
    }

    /// <summary>
    /// Returns the cost of the cheapest path to a matching room and its first step, which is null if the team is already there.
    /// </summary>
    private (int Distance, IInteractiveObject? First) FindWay(int from, Func<int, bool> isGoal)
    {
        // Cheapest room first. If B costs 5 directly, but 1 to C and 2 from there, C leaves the
        // queue first and B is then reached for 3, with the way to C as the first step.
        var open = new PriorityQueue<(int Room, IInteractiveObject? First), int>([((from, null), 0)]);
        var known = new HashSet<int>();
        while (open.TryDequeue(out var place, out var distance))
        {
            if (isGoal(place.Room))
            {
                return (distance, place.First);
            }

            // A room may be queued through several ways; only its first and cheapest entry is
            // followed.
            if (!known.Add(place.Room))
            {
                continue;
            }

            foreach (var way in GetThings(place.Room).Where(thing => thing.IconType == IconType.Go))
            {
                open.Enqueue((GetTarget(way), place.First ?? way), distance + GetEnergy(way.Activations[0]));
            }
        }

        // No matching room can be reached; callers tell this from a real path by the missing first
        // step.
        return (0, null);
    }

    /// <summary>
    /// Filters by the live state, so FindWay plans only through ways that are open at this moment.
    /// </summary>
    private IEnumerable<IInteractiveObject> GetThings(int room) =>
        Explorer.Objects.Values.Where(thing => thing.RoomId == room && Explorer.GetInteractiveData(thing.Id).Availibility == AvailibilityType.VisibleAndEnable);

    private static bool IsFight(IInteractiveObject thing) => thing.IconType is IconType.Mob or IconType.Boss;

    /// <summary>Traps do damage, and turning a wheel may close a path.</summary>
    private bool IsHarmless(IInteractiveObject thing) =>
        thing.IconType is IconType.Npc or IconType.Buffer
        || (isCurious && thing.IconType is IconType.Chest or IconType.Scroll or IconType.Block or IconType.ClosedDoor)
        || (thing.IconType == IconType.Scroll && StartsOnContact(thing));

    /// <summary>Even a player in a hurry triggers these.</summary>
    private static bool StartsOnContact(IInteractiveObject thing) =>
        thing.Activations.Values.Any(activation => activation.Settings!.Triggers.Values.Contains(ActivationTriggerType.ContractGroup));

    /// <summary>Returns the object's first available activation, preferring a perk to energy.</summary>
    private int? FindActivation(IInteractiveObject thing, int energy)
    {
        // What heals is kept for later while nobody is wounded.
        if (thing.Activations.Values.Any(activation => activation is { Actable: not null, Impact: IImpactBubbleIntObject } && game.Holds(activation.Actable)))
        {
            return null;
        }

        // In a hurry, energy is spent only on a buffer while somebody is hurt; otherwise the limit
        // below is 0 and only free activations pass.
        var isWorthEnergy = isCurious || (thing.IconType == IconType.Buffer && IsAnybodyHurt());
        foreach (var (index, activation) in thing.Activations.OrderBy(activation => activation.Key))
        {
            var cost = activation.Cost;
            // One point must remain beyond the way to the exit: with 10 energy and a way of 4, the
            // caller passes 6 and a cost of up to 5 is accepted.
            if (GetEnergy(activation) <= (isWorthEnergy ? energy - 1 : 0)
                && (activation.Source is not { PerkClassId: > 0 } source || FindPerk(source) != null)
                && (cost is not { ItemId: > 0 } || game.Rules.InventoryAccessor.HasItem(cost.ItemId))
                && (cost == null || game.CanPay(cost.Prices.Values))
                && game.Holds(activation.Actable))
            {
                return index;
            }
        }

        return null;
    }

    private bool IsAnybodyHurt()
    {
        var units = game.Rules.UnitsAccessor;
        return units.ExplorerUnits.Any(id => game.Logics.ContextLogic.GetCurrentHp(id) < Hurt * game.Logics.ContextLogic.GetMaxHp(id));
    }

    /// <summary>
    /// Costs are stored as negative changes, so a stamina of -5 becomes a cost of 5.
    /// </summary>
    private int GetEnergy(IExplorerActivation activation) => -game.Calculate(activation.Cost?.Stamina);

    /// <summary>
    /// Null means either that no perk is required or that nobody can supply it, so FindActivation
    /// checks PerkClassId first.
    /// </summary>
    private PerkExecuteData? FindPerk(IActivationSource? source)
    {
        if (source is not { PerkClassId: > 0 })
        {
            return null;
        }

        var units = game.Rules.UnitsAccessor;
        // Takes the first match in team order. Any charge count but 0 is usable, negative ones
        // included, and a source with UnitId 0 accepts every unit.
        return units.ExplorerUnits
            .SelectMany(id => units.GetUnit(id).Data.PerkCharges.Select(perk => (id, perk: perk.Key, charges: perk.Value)))
            .Where(held => held.charges != 0 && units.Static.Perks[held.perk].ClassId == source.PerkClassId && (source.UnitId == 0 || source.UnitId == held.id)
                && units.GetUnit(held.id).Data.PerkStars[held.perk] >= source.PerkLevel)
            .Select(held => new PerkExecuteData { UnitId = held.id, PerkId = held.perk })
            .FirstOrDefault();
    }

    private int GetTarget(IInteractiveObject way) => FindMove(way.Activations[0].Impact)?.RoomId
        ?? throw new InvalidOperationException($"The way {way.Id} leads nowhere");

    /// <summary>
    /// Searches nested impacts depth first for the first team move. Parts of a unit container count
    /// only while their condition holds, so a way's target can change during the run; an embedded
    /// impact is looked up in the settings by its id.
    /// </summary>
    private IImpactMoveTeamData? FindMove(IImpact? impact) => impact?.TemplateLabel switch
    {
        null => null,
        ImpactType.ImpMoveTeam => (IImpactMoveTeamData)impact,
        ImpactType.ImpContainer => ((IImpactContainer)impact).Impacts.Values.Select(FindMove).FirstOrDefault(move => move != null),
        ImpactType.UnitImpContainer => ((IUnitImpactContainer)impact).Impacts.Values.Where(part => game.Holds(part.Condition)).Select(FindMove).FirstOrDefault(move => move != null),
        ImpactType.ImpEmbed => FindMove(((IImpactExecute)game.Rules.SettingsAccessor.Settings.Impacts[((IImpactEmbed)impact).ImpactId]).Impact),
        _ => null,
    };
}
