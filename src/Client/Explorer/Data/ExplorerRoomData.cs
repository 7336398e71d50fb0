/*
 * Looks up stages and rooms by id in the explorer state and remembers the current ones. SetStage
 * comes first, and SetCurrentRoom must follow it, because a change of stage leaves CurrentRoom as
 * it was.
 */
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>The current stage and room; both are set when the first stage starts.</summary>
public sealed class ExplorerRoomData(IExplorerStateClient explorer) : IRoomData
{
    public IStage CurrentStage { get; private set; } = null!;

    public IRoom CurrentRoom { get; private set; } = null!;

    public IStageDataClient CurrentData { get; private set; } = null!;

    public string GetRoom(int id) => explorer.RoomsStatic[id].OrvanId ?? "";

    /// <summary>
    /// Evaluated lazily: CurrentStage is read during enumeration, so a sequence kept across
    /// SetStage yields the new stage's rooms.
    /// </summary>
    public IEnumerable<IRoom> GetAllRooms() => explorer.RoomsStatic.Values.Where(room => room.StageId == CurrentStage.Id);

    public void SetStage(int stageId)
    {
        CurrentStage = explorer.StagesStatic[stageId];
        CurrentData = explorer.Stages[stageId];
    }

    public void SetCurrentRoom(int roomId) => CurrentRoom = explorer.RoomsStatic[roomId];
}
