using Client.Explorer;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The rooms of the stage that the team is about to enter.</summary>
public sealed class TransportRoomData(IExplorerStateClient explorer) : IRoomData
{
    public IStage CurrentStage
    {
        get => field ?? throw new InvalidOperationException("No stage has been chosen");
        set;
    }

    public IRoom CurrentRoom => explorer.RoomsStatic[CurrentStage.StartRoomId];

    public string GetRoom(int id) => explorer.RoomsStatic[id].OrvanId!;

    public IEnumerable<IRoom> GetAllRooms() => explorer.RoomsStatic.Values.Where(room => room.StageId == CurrentStage.Id);
}
