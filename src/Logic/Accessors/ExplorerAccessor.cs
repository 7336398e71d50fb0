using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the stages and to the run through one of them.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class ExplorerAccessor
{
    public IExplorerState State { get; set; } = null!;

    [Query]
    public IExplorerStatic Static { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IInteractiveObject> Objects => Static.Objects;

    [Query]
    public IReadOnlyDictionary<int, IRoom> Rooms => Static.Rooms;

    [Query]
    public IReadOnlyDictionary<int, IStage> Stages => Static.Stages;

    [Query]
    public IReadOnlyDictionary<int, IZone> Zones => Static.Zones;

    /// <summary>How many interactive objects a stage has in all its rooms.</summary>
    [Query]
    public int GetCountInteractive(int stageId) =>
        Objects.Values.Count(item => Rooms.TryGetValue(item.RoomId, out var room) && room.StageId == stageId);
}
