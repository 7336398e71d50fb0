using Engine.Objects;

namespace Client.Models;

public enum TransportType { Temple = 0, Ship = 1 }

/// <summary>
/// What the pier shows of a stage before its scene is loaded. It is the root component of the template "StageIO/" + the stage's art id.
/// </summary>
public sealed class StageIOPersistantData : Component
{
    public TransportType Type { get; set; }

    public RoomData[] Rooms { get; set; } = [];

    public sealed class RoomData
    {
        /// <summary>The room's key on the stage map.</summary>
        public string Id { get; set; } = "";

        public InteractiveData[] Interactives { get; set; } = [];
    }

    public sealed class InteractiveData
    {
        /// <summary>The art id of the interactive object.</summary>
        public string Id { get; set; } = "";

        /// <summary>Where its icon stands within the room on the stage map.</summary>
        public float Position { get; set; }
    }
}
