namespace Client.Personages;

/// <summary>The index of an animation event in <see cref="PersonageData.EventTypes"/>.</summary>
public enum AnimationEventType
{
    Unknown = -1,
    StartMove = 0,
    StopMove = 1,
    AutoPlayPS = 2,
    PlayPS = 3,
    StopPS = 4,
    AutoPlaySequence = 5,
    PlaySequence = 6,
    StopSequence = 7,
    PlayAudio = 8,
    StopAudio = 9,
    Death = 10,
}
