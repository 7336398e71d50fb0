using Content.Tests.Battles;
using Engine.Animation;
using Engine.Assets;
using RiziVuder.Logic.Static;

namespace Content.Tests;

public sealed class PlaceTests : IDisposable
{
    private readonly AssetStore _assets = new(Path.Combine(AppContext.BaseDirectory, "content"), _ => { });

    [Fact]
    public void WhatARoomHoldsHasItsPointAndPicture()
    {
        var data = StaticDataReader.ReadAndBuild(DesignArchive.Read("en"));
        var faults = new List<string>();
        foreach (var room in data.ExplorerStatic.Rooms.Values.Where(room => _assets.Has<Place>(room.OrvanId!)))
        {
            var points = _assets.Get<Place>(room.OrvanId!).Points;
            string[] wanted =
            [
                "left", "path", "right",
                .. data.ExplorerStatic.Stages.Values.Where(stage => stage.StartRoomId == room.Id).Select(stage => stage.StartRoomPositionId!),
                .. data.ExplorerStatic.Objects.Values.Where(thing => thing.RoomId == room.Id).Select(thing => thing.OrvanId!),
            ];
            faults.AddRange(wanted.Except(points.Select(point => point.Name)).Select(name => $"{room.OrvanId}: no point '{name}'"));
            faults.AddRange(points.SelectMany(point => point.Picture?.Split(' ') ?? []).Distinct()
                .Where(name => !_assets.Has<Picture>(name) && !_assets.Has<Puppet>(name)).Select(name => $"{room.OrvanId}: nobody drew '{name}'"));
        }

        Assert.Empty(faults);
    }

    public void Dispose() => _assets.Dispose();
}
