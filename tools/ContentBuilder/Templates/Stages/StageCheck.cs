/*
 * Compares the laid-out rooms of one stage with its design records and reports each mismatch
 * through Must, whose condition states what has to hold. Run checks the start entry and the action
 * scenes, then the things and the persons of each room. CheckEntry serves both the start and the
 * moves between rooms, and the team's x that it returns feeds CheckFacing. Distances are in the
 * units of the room drawings, with the team taken as a middle that reaches 250 to either side.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using static ContentBuilder.Design.Rules.DesignRules;

namespace ContentBuilder.Templates;

/// <summary>Reports what would stop or trap a player on a stage: missing points and templates, and ways or entries in the wrong place.</summary>
internal static class StageCheck
{
    /// <summary>The least gap between the team that has just come in and a contact area.</summary>
    private const float EntryClearance = 50;

    /// <summary>Closer than this, a traveller seems to stand inside a person.</summary>
    private const float PersonClearance = 120;

    public static void Run(TemplateContext context, IStage stage, List<RoomLayout> rooms)
    {
        var check = context.Rules.Of("stages", stage.Id);
        // The list holds only rooms whose layout could be read, so the start room may be missing
        // from it; CheckEntry then adds no second report.
        CheckEntry(check, "start_room_position_id", rooms.Find(room => room.Record.Id == stage.StartRoomId), stage.StartRoomPositionId);
        foreach (var id in context.Data.ActionScenesOf(stage))
        {
            check.Must(context.FindFile($"templates/scenes/{id}.xml") != null, "", $"its action scene needs templates/scenes/{id}.xml");
        }

        foreach (var room in rooms)
        {
            room.Things.ForEach(thing => CheckThing(context, rooms, room, thing));
            CheckPersons(context, room);
        }
    }

    private static void CheckThing(TemplateContext context, List<RoomLayout> rooms, RoomLayout room, ThingLayout thing)
    {
        var check = context.Rules.Of("interactive_objects", thing.Record.Id);
        // The team and the contact area touch when their middles are closer than both reaches
        // together. With a thing's reach of 60 that is 310, so on a path that starts at 400 the
        // thing must stand to the right of 90.
        var reach = RoomLayout.TeamReach + thing.Reach;
        var isReachable = thing.Point.X > room.Path[0].X - reach && thing.Point.X < room.Path[^1].X + reach;
        check.Must(isReachable || !thing.StartsOnContact, "orvan_id", $"is too far from the path of '{room.Id}' for the team to touch it");
        check.Must(!thing.StartsOnContact || thing.HasTrigger(ActivationTriggerType.TapObject), "activations", "what starts on contact needs the trigger TapObject too");
        CheckUnusable(check, thing.Record);
        // Only one arrow is refused for each half: a thing in the left half may not point right,
        // nor one in the right half left. Any other JumpDirection passes.
        var isOnTheLeft = thing.Point.X < (room.Left.X + room.Right.X) / 2;
        var wrongArrow = isOnTheLeft ? JumpDirectionType.Right : JumpDirectionType.Left;
        check.Must(thing.Record.JumpDirection != wrongArrow, "jump_direction", "its arrow points away from where it stands");
        foreach (var fight in thing.Impacts.OfKind<IImpactMobAttack>(ImpactType.ImpMobsAttack))
        {
            var file = $"templates/scenes/formation-{fight.OrvanObjectId}.xml";
            check.Must(context.FindFile(file) != null, "activations", $"the formation of its fight needs {file}");
        }

        foreach (var effect in thing.Record.Activations.Values.Select(activation => activation.Settings?.FxOrvanId).Where(name => !string.IsNullOrEmpty(name)))
        {
            var exists = context.Drawn.Puppets.Contains(effect!) || context.FindFile($"templates/effects/{effect}.xml") != null;
            check.Must(exists, "activations", $"unknown effect '{effect}'");
        }

        foreach (var move in thing.Impacts.OfKind<IImpactMoveTeamData>(ImpactType.ImpMoveTeam))
        {
            var target = rooms.Find(other => other.Record.Id == move.RoomId);
            check.Must(context.Data.ExplorerStatic.Rooms[move.RoomId].StageId == room.Record.StageId, "activations", "leads to a room of another stage");
            // The entry is checked even for a move within the same room, but the facing only when
            // the entry was found and the team changes rooms.
            if (CheckEntry(check, "activations", target, move.Point) is { } x && target != room)
            {
                CheckFacing(check, target!, room, x, move.Direction);
            }
        }
    }

    /// <summary>The script that makes the thing usable must put it on the map and light it.</summary>
    private static void CheckUnusable(RecordCheck check, IInteractiveObject record)
    {
        var isUnusable = record.Availibility is AvailibilityType.VisibleNoEnable or AvailibilityType.NoVisible;
        check.Must(!isUnusable || !record.MinimapVisability, "minimap_visibility", "must be off while the thing cannot be used");
        check.Must(record.Availibility != AvailibilityType.VisibleNoEnable || !record.Backlight, "backlight", "must be off while the thing takes no click");
    }

    private static void CheckPersons(TemplateContext context, RoomLayout room)
    {
        // A team that comes from the left is stopped where its front edge meets the contact area:
        // for a thing at 2000 with a reach of 200, its middle is then at 2000 - 200 - 250 = 1550.
        var fights = room.Things.Where(thing => thing.Record.Impassable && thing.StartsOnContact)
            .Select(thing => (Name: thing.Id, X: thing.Point.X - thing.Reach - RoomLayout.TeamReach));
        var stops = room.Entries.Select(entry => (entry.Name, X: room.StandingX(entry))).Concat(fights).ToList();
        foreach (var person in room.Things.Where(thing => thing.Record.IconType == IconType.Npc))
        {
            var check = context.Rules.Of("interactive_objects", person.Record.Id);
            foreach (var stop in stops.Where(stop => !IsClear(stop.X, person.Point.X)))
            {
                // The place must be clear of every stop, not just of the one that failed, or
                // following the advice could cause the next report. The search ends 2000 to either
                // side, and FirstOrDefault gives 0 when nothing is free, so only a value above 0
                // becomes advice.
                var free = PlacesAround(person.Point.X).FirstOrDefault(x => IsFree(room, person, x) && stops.TrueForAll(other => IsClear(other.X, x)));
                var advice = free > 0 ? $"; the nearest free place for its point is cx=\"{free}\"" : "";
                check.Must(false, "orvan_id", $"a traveller would stand inside '{person.Id}' when the team stops at '{stop.Name}' in '{room.Id}'{advice}");
            }
        }
    }

    /// <summary>
    /// The nearest of the three travellers decides. With the team at 1000 they stand at 750, 1000
    /// and 1250: a person at 875 is 125 from two of them and passes, while one at 900 is only 100
    /// away and fails.
    /// </summary>
    private static bool IsClear(float teamX, float personX) => RoomLayout.TeamPlaces.Min(place => Math.Abs(teamX + place - personX)) >= PersonClearance;

    /// <summary>Whether a person would stand on the path and apart from all other things.</summary>
    private static bool IsFree(RoomLayout room, ThingLayout person, float x) => x > room.Path[0].X && x < room.Path[^1].X
        && room.Things.TrueForAll(thing => thing == person || Math.Abs(thing.Point.X - x) >= thing.Reach + PersonClearance);

    /// <summary>Places in steps of 10, the nearest first.</summary>
    private static IEnumerable<float> PlacesAround(float x) =>
        Enumerable.Range(1, 200).SelectMany(step => new[] { MathF.Round(x) - (step * 10), MathF.Round(x) + (step * 10) });

    /// <summary>Returns where the team stands at the point, or null when there is no such point.</summary>
    private static float? CheckEntry(RecordCheck check, string field, RoomLayout? room, string? pointName)
    {
        if (room?.Entries.FirstOrDefault(point => point.Name == pointName) is not { } entry)
        {
            // A room without a layout has been reported already.
            check.Must(room == null, field, $"art/places/{room?.Id}.svg needs a point '{pointName}' for the team");
            return null;
        }

        var x = room.StandingX(entry);
        // Rooms are crossed from left to right, so a team that comes in to the right of an obstacle has already cleared it.
        foreach (var thing in room.Things.Where(thing => thing.StartsOnContact && !(thing.Record.Impassable && thing.Point.X < x)))
        {
            // This is the space between the edges of both areas: a thing at 1000 with a reach of
            // 60 and a team at 600 leave 400 - 250 - 60 = 90, which is enough. A negative gap
            // means that they overlap.
            var gap = Math.Abs(thing.Point.X - x) - RoomLayout.TeamReach - thing.Reach;
            check.Must(gap >= EntryClearance, field, $"at '{pointName}' in '{room.Id}' the team would be inside or too close to the contact area of '{thing.Id}'");
        }

        return x;
    }

    private static void CheckFacing(RecordCheck check, RoomLayout room, RoomLayout from, float x, DirectionType direction)
    {
        var wayBack = room.Things.Find(thing =>
            thing.StartsOnContact && thing.Impacts.OfKind<IImpactMoveTeamData>(ImpactType.ImpMoveTeam).Any(move => move.RoomId == from.Record.Id));
        // An entrance at 300 and a team at 700 ask for Right. Without a way back the comparison
        // with null is false and gives Left, but the check below then passes for any direction.
        var away = wayBack?.Point.X < x ? DirectionType.Right : DirectionType.Left;
        check.Must(wayBack == null || direction == away, "activations", $"the team must arrive in '{room.Id}' facing away from the entrance: set direction to {away}");
    }
}
