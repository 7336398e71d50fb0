using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>The current stage and room.</summary>
public interface IRoomData
{
    IStage CurrentStage { get; }

    IRoom CurrentRoom { get; }

    /// <summary>Returns the id by which the scene knows the room.</summary>
    string GetRoom(int id);

    IEnumerable<IRoom> GetAllRooms();
}
