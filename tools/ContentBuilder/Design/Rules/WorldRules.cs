/*
 * Checks that the zones, stages, rooms, interactive objects and fights of the game world fit
 * together. `Check` handles zones and stages itself, then passes rooms and objects to `CheckNames`
 * and the scripts of the objects to `CheckFights`. Faults go to the checker that `rules.Of`
 * returns for a record, so one fault doesn't keep later records from being checked.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class WorldRules
{
    // The most that fit in a room, including those summoned later.
    private const int LastPosition = 3;

    public static void Check(DesignRules rules)
    {
        var world = rules.Data.ExplorerStatic;
        foreach (var id in world.Zones.Keys)
        {
            rules.Of("zones", id).Must(world.Stages.Values.Any(stage => stage.ZoneId == id), "", "has no stage");
        }

        foreach (var (id, stage) in world.Stages)
        {
            var check = rules.Of("stages", id);
            check.MustHave(stage.ZoneId, "zone_id");
            check.Must(stage.RewardUnits.Keys.All(unitId => GivesShards(rules, stage, unitId)), "reward_units", "impact_finish must give their shards");
            if (!stage.ComingSoon)
            {
                // An unknown room yields null, which equals no id, so a missing start room is
                // reported by the same check as one of another stage.
                check.Must(world.Rooms.GetValueOrDefault(stage.StartRoomId)?.StageId == id, "start_room_id", "must be a room of the stage");
                check.MustHave(stage.StartRoomPositionId, "start_room_position_id");
            }
        }

        // `MaxBy` throws on an empty collection of pairs, so data without stages must skip this.
        if (world.Stages.Count > 0)
        {
            var (id, last) = world.Stages.MaxBy(stage => stage.Value.PlotChapter);
            rules.Of("stages", id).Must(last.ComingSoon, "plot_chapter", "the last stage needs coming_soon: players who have finished the game stay on it");
        }

        CheckNames(rules, "rooms", "of its stage", world.Rooms.Select(room => (room.Key, room.Value.StageId, room.Value.OrvanId)));
        CheckNames(rules, "interactive_objects", "of its room", world.Objects.Select(item => (item.Key, item.Value.RoomId, item.Value.OrvanId)));
        CheckFights(rules);
    }

    private static bool GivesShards(DesignRules rules, IStage stage, int unitId) => rules.Data.Impacts(stage.ImpactFinish)
        .Any(impact => impact.TemplateLabel == ImpactType.ImpUnitShard && ((IImpactUnitShard)impact).UnitId == unitId);

    private static void CheckNames(DesignRules rules, string collection, string place, IEnumerable<(int Id, int Place, string? Name)> records)
    {
        // The first record of a group keeps its name and each later one is reported. Records
        // without a name in the same place also count as twins, since null equals null in the key.
        foreach (var twin in records.GroupBy(record => (record.Place, record.Name)).SelectMany(group => group.Skip(1)))
        {
            rules.Of(collection, twin.Id).Must(false, "orvan_id", $"'{twin.Name}' is already used by another record {place}");
        }
    }

    private static void CheckFights(DesignRules rules)
    {
        foreach (var (id, item) in rules.Data.ExplorerStatic.Objects)
        {
            var check = rules.Of("interactive_objects", id);
            var scripts = item.Activations.Values.SelectMany(activation => rules.Data.Impacts(activation.Impact));
            foreach (var fight in scripts.Where(impact => impact.TemplateLabel == ImpactType.ImpMobsAttack).Cast<IImpactMobAttack>())
            {
                var mobs = fight.Mobs.Values.ToList();
                // Waves may be listed in any order and share mobs: 2, 1, 1 becomes 1, 2 and
                // passes, while 1, 3 fails against 1, 2. Without mobs both sides are empty, so
                // only the count check reports the fight.
                var waves = mobs.Select(mob => mob.Wave).Distinct().Order().ToList();
                // Drops repeated places and those out of range, so the count matches only if no
                // mob was dropped: positions 1, 2, 2 in one wave leave 2 of 3 mobs.
                var places = mobs.DistinctBy(mob => (mob.Wave, mob.Position)).Where(mob => mob.Position is >= 1 and <= LastPosition);
                check.Must(mobs.Count > 0, "activations", "a fight needs mobs");
                check.Must(waves.SequenceEqual(Enumerable.Range(1, waves.Count)), "activations", "the waves of a fight must be 1, 2, 3 and so on");
                check.Must(places.Count() == mobs.Count, "activations", $"each mob of a wave needs a unique position from 1 to {LastPosition}");
            }
        }
    }
}
