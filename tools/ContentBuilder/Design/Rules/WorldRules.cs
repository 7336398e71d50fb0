using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class WorldRules
{
    // As many as can stand in a room; who is called joins them there.
    private const int LastPosition = 3;

    public static void Check(DesignRules rules)
    {
        var world = rules.Data.ExplorerStatic;
        foreach (var id in world.Zones.Keys)
        {
            rules.FaultIf(world.Stages.Values.All(stage => stage.ZoneId != id), "zones", id, "", "has no stage");
        }

        foreach (var (id, stage) in world.Stages)
        {
            rules.FaultIf(stage.ZoneId == 0, "stages", id, "zone_id", "must be given");
            rules.FaultIf(
                !stage.ComingSoon && world.Rooms.GetValueOrDefault(stage.StartRoomId)?.StageId != id, "stages", id, "start_room_id", "must be a room of the stage");
            rules.FaultIf(!stage.ComingSoon && string.IsNullOrEmpty(stage.StartRoomPositionId), "stages", id, "start_room_position_id", "must be given");
        }

        var last = world.Stages.MaxBy(stage => stage.Value.PlotChapter);
        rules.FaultIf(last.Value is { ComingSoon: false }, "stages", last.Key, "plot_chapter", "the last chapter must be a stage with coming_soon: whoever has won all others stands there");

        Unique(rules, "rooms", "of its stage", world.Rooms.Select(room => (room.Key, room.Value.StageId, room.Value.OrvanId)));
        Unique(rules, "interactive_objects", "of its room", world.Objects.Select(item => (item.Key, item.Value.RoomId, item.Value.OrvanId)));
        CheckFights(rules);
    }

    private static void Unique(DesignRules rules, string collection, string place, IEnumerable<(int Id, int Place, string? Name)> records)
    {
        foreach (var twin in records.GroupBy(record => (record.Place, record.Name)).SelectMany(group => group.Skip(1)))
        {
            rules.Fault(collection, twin.Id, "orvan_id", $"'{twin.Name}' is that of another one {place}");
        }
    }

    private static void CheckFights(DesignRules rules)
    {
        foreach (var (id, item) in rules.Data.ExplorerStatic.Objects)
        {
            var fights = item.Activations.Values.SelectMany(activation => rules.Data.Impacts(activation.Impact)).Where(impact => impact.TemplateLabel == ImpactType.ImpMobsAttack);
            foreach (var mobs in fights.Select(fight => ((IImpactMobAttack)fight).Mobs.Values.ToList()))
            {
                var waves = mobs.Select(mob => mob.Wave).Distinct().Order().ToList();
                rules.FaultIf(mobs.Count == 0, "interactive_objects", id, "activations", "a fight needs mobs");
                rules.FaultIf(!waves.SequenceEqual(Enumerable.Range(1, waves.Count)), "interactive_objects", id, "activations", "the waves of a fight must be 1, 2, 3 and so on");
                rules.FaultIf(
                    mobs.Any(mob => mob.Position is < 1 or > LastPosition) || mobs.DistinctBy(mob => (mob.Wave, mob.Position)).Count() < mobs.Count,
                    "interactive_objects", id, "activations", $"each mob of a wave needs a position of its own from 1 to {LastPosition}");
            }
        }
    }
}
