namespace Client.Scenes;

/// <summary>The rooms of the stage by id, in scene order. It is kept in the run-time storage.</summary>
public sealed class RoomTable : Dictionary<string, RoomData>;
