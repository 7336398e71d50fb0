using RiziVuder.Data;

namespace Client.Models;

/// <summary>Where the player goes after a run.</summary>
public enum EndWindowType
{
    Lobby = 0,
    CurrentStage = 1,
    Stage = 2,
}

/// <summary>The zones and stages of the world map, and the story's position among them.</summary>
public interface IStagesModel
{
    /// <summary>The zone's stage ids in play order.</summary>
    IReadOnlyList<int> GetOrderedStages(int zone);

    IStageModel GetStage(int id);

    IZoneModel GetZone(int id);

    /// <summary>The zone of <see cref="CurrentStageId"/>, or 0.</summary>
    int CurrentZoneId { get; }

    /// <summary>The stage that the story has reached; 0 if there is none.</summary>
    int CurrentStageId { get; }

    /// <summary>The first stage of the zone whose special goal is running.</summary>
    int? GetSpecTaskStage(int zoneId);

    /// <summary>Remembers the story's position and the stage being entered, for <see cref="GetNextLocation"/>.</summary>
    void SaveCurrent();

    (EndWindowType Type, IStageModel? Stage) GetNextLocation();

    /// <summary>Recomputes the possible drops of every stage in the sandbox.</summary>
    void RefreshDrops();

    /// <summary>The playable stages that can drop it. For money, <paramref name="id"/> is the money id, not its scorer's.</summary>
    IEnumerable<int> GetForItem(int id, DropType dropType);
}
