using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Static;

/// <summary>A cut-scene; its frames play in the order of their keys.</summary>
[StaticRecord]
public interface ICutScene
{
    [SerializableId("title")] string? Name { get; }
    [SerializableId("id")] int Id { get; }
    [SerializableId("skip")] bool Skip { get; }
    [SerializableId("close_popups")] bool ClosePopups { get; }
    [SerializableId("frames")] IReadOnlyDictionary<int, ICutSceneType> Frames { get; }
    [SerializableId("meta")] bool ShowMeta { get; }
}

/// <summary>A frame and when it plays.</summary>
[StaticRecord]
public interface ICutSceneType
{
    [SerializableId("type")] ICutSceneFrame? Data { get; }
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

[Kind(CutSceneType.ActionScene)]
public interface ICutSceneAction : ICutSceneFrame
{
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

[Kind(CutSceneType.Dialog)]
public interface ICutSceneDialog : ICutSceneFrame
{
    [SerializableId("back_orvan_id")] string? IconBackId { get; }
    [SerializableId("events")] IReadOnlyDictionary<int, ICutSceneContainer> Events { get; }
}

[Kind(CutSceneType.Impact)]
public interface ICutSceneImpact : ICutSceneFrame
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

[Kind(CutSceneType.Video)]
public interface ICutSceneMove : ICutSceneFrame
{
    [SerializableId("orvan_id")] string? OrvanId { get; }
}

[Kind(CutSceneType.Tutorial)]
public interface ICutSceneTutorial : ICutSceneFrame
{
    [SerializableId("icon_orvan_id")] string? IconOrvanId { get; }
    [SerializableId("speaker_position")] SpeakerPositionType SpeakerPosition { get; }
    [SerializableId("item_orvan_id")] string? ControlId { get; }
    [SerializableId("phrase")] string? Phrase { get; }
    [SerializableId("mode")] TutorialType Mode { get; }
    [SerializableId("item_object_id")] string? ContextId { get; }
}

/// <summary>An event of a dialog.</summary>
[StaticRecord, BaseContainer("template_label")]
public interface ICutSceneEvent
{
    [SerializableId("template_id")] CutSceneEventType TemplateLabel { get; }
}

[Kind(CutSceneEventType.ChangePortrait)]
public interface IChangePortraitEvent : ICutSceneEvent
{
    [SerializableId("slot")] int SlotId { get; }
    [SerializableId("orvan_id")] string? IconId { get; }
    [SerializableId("anim_type")] EnableSlotEffect EnableSlot { get; }
    [SerializableId("priority")] int Priority { get; }
    [SerializableId("title")] string? Speaker { get; }
    [SerializableId("direction")] SlotDirection Direction { get; }
}

[Kind(CutSceneEventType.MovePortrait)]
public interface IMovePortraitEvent : ICutSceneEvent
{
    [SerializableId("slot_to")] int SlotTo { get; }
    [SerializableId("slot_from")] int SlotFrom { get; }
    [SerializableId("time")] float Time { get; }
}

[Kind(CutSceneEventType.PauseDialog)]
public interface IPauseEvent : ICutSceneEvent
{
    [SerializableId("timeout")] float Timeout { get; }
    [SerializableId("tap")] int NeededTap { get; }
}

[Kind(CutSceneEventType.RemovePortrait)]
public interface IRemovePortraitEvent : ICutSceneEvent
{
    [SerializableId("slot")] int SlotId { get; }
    [SerializableId("anim_type_remove")] DisableSlotEffect DisableSlot { get; }
}

[Kind(CutSceneEventType.TextDialog)]
public interface ITextDialogEvent : ICutSceneEvent
{
    [SerializableId("slot")] int SlotId { get; }
    [SerializableId("phrase")] string? Phrase { get; }
    [SerializableId("speed")] float Speed { get; }
    [SerializableId("anim_orvan_id")] string? AnimOrvanId { get; }
    [SerializableId("sound_orvan_id")] string? SoundId { get; }
}
