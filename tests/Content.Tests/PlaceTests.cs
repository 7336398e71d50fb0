using Engine.Animation;
using Engine.Assets;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Simulation;

namespace Content.Tests;

public sealed class PlaceTests : IDisposable
{
    private readonly AssetStore _assets = new(Path.Combine(AppContext.BaseDirectory, "content"), _ => { });

    [Fact]
    public void EveryRoomObjectHasAPointAndAPicture()
    {
        var data = StaticDataReader.ReadAndBuild(DesignArchive.Read("en"));
        var faults = new List<string>();
        foreach (var room in data.ExplorerStatic.Rooms.Values)
        {
            var points = _assets.Get<Place>(room.OrvanId!).Points;
            string[] wanted =
            [
                "left", "path", "right",
                .. data.ExplorerStatic.Stages.Values.Where(stage => stage.StartRoomId == room.Id).Select(stage => stage.StartRoomPositionId!),
                .. data.ExplorerStatic.Objects.Values.Where(thing => thing.RoomId == room.Id).Select(thing => thing.OrvanId!),
            ];
            faults.AddRange(wanted.Except(points.Select(point => point.Name)).Select(name => $"{room.OrvanId}: no point '{name}'"));
            faults.AddRange(points.Where(point => point.Name != "air").SelectMany(point => point.Picture?.Split(' ') ?? []).Distinct()
                .Where(name => !_assets.Has<Picture>(name) && !_assets.Has<Puppet>(name)).Select(name => $"{room.OrvanId}: unknown art '{name}'"));
        }

        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("way_ladder", JumpDirectionType.Top)]
    [InlineData("way_flight", JumpDirectionType.Top)]
    [InlineData("way_hatch", JumpDirectionType.Bottom)]
    public void TheArrowOfAWayFollowsItsPicture(string picture, JumpDirectionType direction)
    {
        var explorer = StaticDataReader.ReadAndBuild(DesignArchive.Read("en")).ExplorerStatic;
        var ways = explorer.Objects.Values
            .Where(thing => thing.JumpDirection != 0 && _assets.Get<Place>(explorer.Rooms[thing.RoomId].OrvanId!).Points.Single(point => point.Name == thing.OrvanId).Picture == picture)
            .ToList();

        Assert.NotEmpty(ways);
        Assert.All(ways, way => Assert.Equal((way.OrvanId, direction), (way.OrvanId, way.JumpDirection)));
    }

    [Fact]
    public void NothingIsDownloadedBeforeTheTemples()
    {
        var explorer = StaticDataReader.ReadAndBuild(DesignArchive.Read("en")).ExplorerStatic;
        var bundled = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "content", "bundles", "contents.txt"));
        var temples = explorer.Stages.Values.Where(stage => explorer.Zones[stage.ZoneId].OrvanId == "zone_Temples").Select(stage => stage.Id).ToHashSet();
        var rooms = explorer.Rooms.Values.Where(room => temples.Contains(room.StageId)).Select(room => room.OrvanId!).ToList();
        var shown = rooms.SelectMany(room => _assets.Get<Place>(room).Points).SelectMany(point => point.Picture?.Split(' ') ?? []).Concat(rooms);

        Assert.NotEmpty(rooms);
        Assert.Empty(bundled.Intersect(shown.SelectMany(name => new[] { $"pictures/places_{name}.sheet", $"pictures/things_{name}.sheet", $"puppets/{name}.puppet" })));
    }

    [Fact]
    public void MapsLeadToEveryZoneStageAndRoom()
    {
        var explorer = StaticDataReader.ReadAndBuild(DesignArchive.Read("en")).ExplorerStatic;
        var faults = new List<string>();
        foreach (var world in explorer.Worlds.Values)
        {
            var zones = explorer.Zones.Values.Where(zone => zone.WorldId == world.Id).ToList();
            Look(world.OrvanId!, zones.Select(zone => zone.OrvanId!));
            foreach (var zone in zones)
            {
                var stages = explorer.Stages.Values.Where(stage => stage.ZoneId == zone.Id).ToList();
                Look($"{zone.OrvanId}_content", stages.Select(stage => stage.OrvanId!));
                stages.ForEach(stage => Look($"{stage.OrvanId}_Map", explorer.Rooms.Values.Where(room => room.StageId == stage.Id).Select(room => room.OrvanId!)));
            }
        }

        Assert.Empty(faults);

        void Look(string map, IEnumerable<string> wanted) => faults.AddRange(wanted
            .Except(_assets.Get<Place>(map).Points.Where(point => point is { Width: > 0, Height: > 0 }).Select(point => point.Name))
            .Select(name => $"{map}: no area '{name}'"));
    }

    public void Dispose() => _assets.Dispose();
}
