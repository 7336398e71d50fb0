namespace RiziVuder.Data;

/// <summary>The kind of a dialog's event.</summary>
public enum CutSceneEventType
{
    ChangePortrait = 175,
    TextDialog = 176,
    PauseDialog = 177,
    RemovePortrait = 186,
    MovePortrait = 259,
}

/// <summary>The kind of a cut-scene's frame.</summary>
public enum CutSceneType { Dialog = 169, Video = 170, Tutorial = 171, ActionScene = 172, Impact = 191 }

/// <summary>How a portrait leaves; the name is a visual state.</summary>
public enum DisableSlotEffect { None = 0, DisableIdle = 1, DisableMoveRight = 2, DisableMoveLeft = 3 }

/// <summary>How a portrait comes in; the name is a visual state.</summary>
public enum EnableSlotEffect { None = 0, EnableIdle = 1, EnableMoveRight = 2, EnableMoveLeft = 3, EnableAction3 = 4 }

/// <summary>The side that a portrait faces.</summary>
public enum SlotDirection { None = 0, Right = 1, Left = 2 }

/// <summary>Where the speaker of a tutorial stands.</summary>
public enum SpeakerPositionType
{
    None = 0,
    Center = 1,
    Top = 2,
    RightTop = 3,
    Right = 4,
    RightBottom = 5,
    Bottom = 6,
    LeftBottom = 7,
    Left = 8,
    LeftTop = 9,
}

/// <summary>The kind of a task; lists and badges group tasks by it.</summary>
public enum TaskType
{
    None = 0,
    Achievement = 1,
    TutorialTask = 2,
    DailyTask = 3,
    DailyAllTask = 4,
    TutorialAllTask = 5,
    Mission = 6,
}

/// <summary>Whether a tutorial can be skipped; the name is a visual state.</summary>
public enum TutorialType { None = 0, Forced = 1, Introductory = 2 }
