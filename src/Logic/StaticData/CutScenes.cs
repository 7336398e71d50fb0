using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A cut-scene; its frames play in the order of their keys.</summary>
[StaticRecord]
public interface ICutScene
{
    /// <summary>For authors only.</summary>
    [SerializableId("title")] string? Name { get; }
    [SerializableId("id")] int Id { get; }

    /// <summary>Has no effect: every talk and film can be skipped.</summary>
    [SerializableId("skip")] bool Skip { get; }

    /// <summary>Closes all windows first. Otherwise, in the hall, it waits until none is open.</summary>
    [SerializableId("close_popups")] bool ClosePopups { get; }
    [SerializableId("frames")] IReadOnlyDictionary<int, ICutSceneType> Frames { get; }

    /// <summary>Plays outside stages, so its pictures are loaded with the hall.</summary>
    [SerializableId("meta")] bool ShowMeta { get; }
}

/// <summary>A frame and when it plays.</summary>
[StaticRecord]
public interface ICutSceneType
{
    [SerializableId("type")] ICutSceneFrame? Data { get; }

    /// <summary>Skips the frame if this doesn't hold when its turn comes.</summary>
    [SerializableId("condition")] ICondition? Condition { get; }
}

/// <summary>Holds one event of a dialog.</summary>
[StaticRecord]
public interface ICutSceneContainer
{
    [SerializableId("events")] ICutSceneEvent? Event { get; }
}

/// <summary>A frame of a cut-scene.</summary>
[StaticRecord, BaseContainer("template_label")]
public interface ICutSceneFrame
{
    [SerializableId("template_id")] CutSceneType TemplateLabel { get; }
}

/// <summary>Plays an action scene of the stage, without the team.</summary>
[Kind(CutSceneType.ActionScene)]
public interface ICutSceneAction : ICutSceneFrame
{
    /// <summary>The template of the scene: <c>parade</c> is <c>scenes/parade.xml</c>.</summary>
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>A talk between up to five portraits.</summary>
[Kind(CutSceneType.Dialog)]
public interface ICutSceneDialog : ICutSceneFrame
{
    /// <summary>The picture behind the portraits; empty shows the stage or the hall.</summary>
    [SerializableId("back_orvan_id")] string? IconBackId { get; }
    [SerializableId("events")] IReadOnlyDictionary<int, ICutSceneContainer> Events { get; }
}

/// <summary>Runs a script.</summary>
[Kind(CutSceneType.Impact)]
public interface ICutSceneImpact : ICutSceneFrame
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

/// <summary>Plays a film.</summary>
[Kind(CutSceneType.Video)]
public interface ICutSceneMove : ICutSceneFrame
{
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

/// <summary>A step of a lesson: someone explains a control, and the player clicks it.</summary>
[Kind(CutSceneType.Tutorial)]
public interface ICutSceneTutorial : ICutSceneFrame
{
    /// <summary>The speaker's portrait.</summary>
    [SerializableId("icon_orvan_id")] string? IconOrvanId { get; }

    /// <summary>Where the speaker stands, away from the control.</summary>
    [SerializableId("speaker_position")] SpeakerPositionType SpeakerPosition { get; }

    /// <summary>The id of the control to frame. Empty: a click anywhere ends the step.</summary>
    [SerializableId("item_orvan_id")] string? ControlId { get; }
    [SerializableId("phrase")] string? Phrase { get; }

    /// <summary><c>Forced</c> ends only with a click on the control, <c>Introductory</c> with any click.</summary>
    [SerializableId("mode")] TutorialType Mode { get; }

    /// <summary>In a list, the id of the item whose control is meant.</summary>
    [SerializableId("item_object_id")] string? ContextId { get; }
}

/// <summary>An event of a dialog.</summary>
[StaticRecord, BaseContainer("template_label")]
public interface ICutSceneEvent
{
    [SerializableId("template_id")] CutSceneEventType TemplateLabel { get; }
}

/// <summary>Shows a portrait, or replaces the one in its place.</summary>
[Kind(CutSceneEventType.ChangePortrait)]
public interface IChangePortraitEvent : ICutSceneEvent
{
    /// <summary>The place, from 1 on the left to 5 on the right.</summary>
    [SerializableId("slot")] int SlotId { get; }

    /// <summary>The art id of a puppet, or the name of a picture.</summary>
    [SerializableId("orvan_id")] string? IconId { get; }

    /// <summary>How it comes in; required. <c>EnableMoveLeft</c> comes from the left edge.</summary>
    [SerializableId("anim_type")] EnableSlotEffect EnableSlot { get; }

    /// <summary>Portraits with a higher number stand in front. The speaker is always in front.</summary>
    [SerializableId("priority")] int Priority { get; }

    /// <summary>The name above its texts.</summary>
    [SerializableId("title")] string? Speaker { get; }

    /// <summary>Where it looks.</summary>
    [SerializableId("direction")] SlotDirection Direction { get; }
}

/// <summary>Moves a portrait to another place.</summary>
[Kind(CutSceneEventType.MovePortrait)]
public interface IMovePortraitEvent : ICutSceneEvent
{
    [SerializableId("slot_to")] int SlotTo { get; }
    [SerializableId("slot_from")] int SlotFrom { get; }

    /// <summary>In seconds.</summary>
    [SerializableId("time")] float Time { get; }
}

/// <summary>Waits before the next event.</summary>
[Kind(CutSceneEventType.PauseDialog)]
public interface IPauseEvent : ICutSceneEvent
{
    /// <summary>In seconds.</summary>
    [SerializableId("timeout")] float Timeout { get; }

    /// <summary>Has no effect: a pause always ends by itself.</summary>
    [SerializableId("tap")] int NeededTap { get; }
}

/// <summary>Lets a portrait leave.</summary>
[Kind(CutSceneEventType.RemovePortrait)]
public interface IRemovePortraitEvent : ICutSceneEvent
{
    [SerializableId("slot")] int SlotId { get; }

    /// <summary>How it leaves; omitted, it disappears at once.</summary>
    [SerializableId("anim_type_remove")] DisableSlotEffect DisableSlot { get; }
}

/// <summary>Lets a portrait speak, then waits for a click.</summary>
[Kind(CutSceneEventType.TextDialog)]
public interface ITextDialogEvent : ICutSceneEvent
{
    [SerializableId("slot")] int SlotId { get; }
    [SerializableId("phrase")] string? Phrase { get; }

    /// <summary>Characters per second; 0 shows the whole text at once.</summary>
    [SerializableId("speed")] float Speed { get; }

    /// <summary>Has no effect: a puppet talks while its text is typed.</summary>
    [SerializableId("anim_orvan_id")] string? AnimOrvanId { get; }

    /// <summary>A sound that plays with the text.</summary>
    [SerializableId("sound_orvan_id")] string? SoundId { get; }
}
