using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first exposes one kind's fields. The record holds the fields of all kinds, in order of first declaration.
namespace RiziVuder.Logic.Static;

/// <summary>An effect that the rules carry out; scripts are trees of them.</summary>
[StaticRecord, BaseContainer("template_label")]
public interface IImpact
{
    [SerializableId("template_id")] ImpactType TemplateLabel { get; }
    [SerializableId("condition")] ICondition? Condition { get; }
}

[Kind(Data.ImpactType.Impacts, Data.ImpactType.UnitImpacts)]
public interface IImpactBase : IImpact
{
    [SerializableId("type")] IImpact? ImpactType { get; }
}

[Kind(ImpactType.ImpExecute)]
public interface IImpactExecute : IImpact
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

[Kind(ImpactType.UnitImpExecute)]
public interface IUnitImpactExecute : IImpact
{
    [SerializableId("impact_unit")] IImpact? ImpactUnit { get; }
    [SerializableId("condition_type")] ConditionTargetType ConditionType { get; }
    [SerializableId("target")] ContextTargetType Target { get; }
}

[Kind(ImpactType.UnitImpContainer)]
public interface IUnitImpactContainer : IImpact
{
    [SerializableId("target_type")] UnitImpactType UnitImpactType { get; }
    [SerializableId("block")] IReadOnlyDictionary<int, IImpact> Impacts { get; }
}

[Kind(ImpactType.ImpContainer)]
public interface IImpactContainer : IImpact
{
    [SerializableId("block")] IReadOnlyDictionary<int, IImpact> Impacts { get; }
}

[Kind(ImpactType.ImpEmbed)]
public interface IImpactEmbed : IImpact
{
    [SerializableId("impact_id")] int ImpactId { get; }
}

[Kind(ImpactType.ImpAchievementRemove)]
public interface IImpactAchievementRemove : IImpact
{
    [SerializableId("achievement_id")] int AchievementId { get; }
}

[Kind(ImpactType.ImpActivateInteractive)]
public interface IImpactActivateInteractiveObject : IImpact
{
    [SerializableId("interactive_object_id")] int InteractiveObjectId { get; }
}

[Kind(ImpactType.ImpAssistUnsummon)]
public interface IImpactAssistUncommon : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("emoji")] string? Emoji { get; }
    [SerializableId("phrase")] string? Phrase { get; }
}

[Kind(ImpactType.ImpBubble)]
public interface IImpactBubble : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("phrase")] string? Phrase { get; }
}

[Kind(ImpactType.ImpBubbleIntObject)]
public interface IImpactBubbleIntObject : IImpact
{
    [SerializableId("interactive_object_id")] int InteractiveObjectId { get; }
    [SerializableId("phrase")] string? Phrase { get; }
}

[Kind(ImpactType.ImpBuff)]
public interface IImpactBuff : IImpact
{
    [SerializableId("buff_id")] int BuffId { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpChangeItem)]
public interface IImpactChangeInventory : IImpact
{
    [SerializableId("item_id")] int InventoryId { get; }
    [SerializableId("operator")] OperationType Operator { get; }
    [SerializableId("inventory")] bool IsExplorer { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpChangeMana)]
public interface IImpactChangeMana : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
    [SerializableId("oversize")] bool Oversize { get; }
}

[Kind(ImpactType.ImpChangeMoney)]
public interface IImpactChangeMoney : IImpact
{
    [SerializableId("money_type_id")] int MoneyTypeId { get; }
    [SerializableId("operator")] OperationType Operator { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpChangeMusic)]
public interface IImpactChangeMusic : IImpact
{
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }
    [SerializableId("transition")] int Transition { get; }
    [SerializableId("priority")] int Priority { get; }
}

[Kind(ImpactType.ImpPerkCharges)]
public interface IImpactChangePerkCharges : IImpact
{
    [SerializableId("perk_id")] int PerkId { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpChangeData)]
public interface IImpactChangeScorer : IImpact
{
    [SerializableId("parameter")] int Id { get; }
    [SerializableId("operator")] OperationType Operator { get; }
    [SerializableId("value")] IFormula? Value { get; }
    [SerializableId("stage_id")] int StageId { get; }
}

[Kind(ImpactType.ImpChangeStamina)]
public interface IImpactChangeStamina : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpCompleteStage)]
public interface IImpactCompleteStage : IImpact;

[Kind(ImpactType.ImpCondition, ImpactType.UnitImpCondition)]
public interface IImpactCondition : IImpact
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

[Kind(ImpactType.ImpCutScene)]
public interface IImpactCutSceneData : IImpact
{
    [SerializableId("cutscene_id")] int CutSceneId { get; }
}

[Kind(ImpactType.ImpDelay)]
public interface IImpactDelay : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpFamiliarUnlock)]
public interface IImpactFamiliarUnlock : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
}

[Kind(ImpactType.ImpFinishBattle)]
public interface IImpactFinishBattle : IImpact
{
    [SerializableId("result")] bool IsVictory { get; }
}

[Kind(ImpactType.ImpChangeInteractiveObject)]
public interface IImpactInteractiveObject : IImpact
{
    [SerializableId("interactive_object_id")] int InteractiveObjectId { get; }
    [SerializableId("availibility")] AvailibilityType Availibility { get; }
    [SerializableId("backlight")] bool Backlight { get; }
    [SerializableId("minimap_visability")] bool MinimapVisability { get; }
    [SerializableId("impassable")] bool Impassable { get; }
    [SerializableId("danger")] bool Danger { get; }
}

[Kind(ImpactType.ImpLogEvent)]
public interface IImpactLogEvent : IImpact
{
    [SerializableId("event_id")] int EventId { get; }
    [SerializableId("event_value")] int EventValue { get; }
}

[Kind(ImpactType.ImpMobsAttack)]
public interface IImpactMobAttack : IImpact
{
    [SerializableId("mobs")] IReadOnlyDictionary<int, IImpactMobData> Mobs { get; }
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }
    [SerializableId("impact_win")] IImpact? ImpactWin { get; }
    [SerializableId("impact_lose")] IImpact? ImpactLose { get; }
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }
    [SerializableId("description")] string? Description { get; }
}

[Kind(ImpactType.ImpMoveTeam)]
public interface IImpactMoveTeamData : IImpact
{
    [SerializableId("room_id")] int RoomId { get; }
    [SerializableId("move_effect")] int MoveEffect { get; }
    [SerializableId("point_id")] string? Point { get; }
    [SerializableId("direction")] DirectionType Direction { get; }
}

[Kind(ImpactType.ImpPlayerExp)]
public interface IImpactPlayerExp : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpPushOff)]
public interface IImpactPushOff : IImpact
{
    [SerializableId("push_types")] IReadOnlyDictionary<int, int> PushIds { get; }
}

[Kind(ImpactType.ImpPushOn)]
public interface IImpactPushOn : IImpact
{
    [SerializableId("push_type")] int PushId { get; }
    [SerializableId("description")] string? Description { get; }
    [SerializableId("time")] IFormula? TimeFormula { get; }
}

public interface IImpactPushRequest : IImpact
{
    [SerializableId("description")] string? Description { get; }
}

[Kind(ImpactType.ImpRandomWeight, ImpactType.UnitImpRandomWeight)]
public interface IImpactRandomWeight : IImpact
{
    [SerializableId("random")] IReadOnlyDictionary<int, IWeightImpact> Weights { get; }
}

[Kind(ImpactType.ImpRating)]
public interface IImpactRating : IImpact;

[Kind(ImpactType.ImpSetTarget)]
public interface IImpactSetTarget : IImpact;

[Kind(ImpactType.ImpShake)]
public interface IImpactShake : IImpact
{
    [SerializableId("delay")] float Delay { get; }
    [SerializableId("intensityPosition")] float IntensityPosition { get; }
    [SerializableId("intensityRotation")] float IntensityRotation { get; }
    [SerializableId("vibration")] bool Vibration { get; }
}

[Kind(ImpactType.ImpNotifyGacha)]
public interface IImpactShowGacha : IImpact
{
    [SerializableId("gacha_id")] int GachaId { get; }
}

[Kind(ImpactType.ImpNotifyOffer, ImpactType.ImpPushRequest)]
public interface IImpactShowOffer : IImpact
{
    [SerializableId("offer_id")] int OfferId { get; }
}

[Kind(ImpactType.ImpSoundControl)]
public interface IImpactSoundControl : IImpact
{
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }
    [SerializableId("state")] int State { get; }
}

[Kind(ImpactType.ImpStageAccess)]
public interface IImpactStageAccess : IImpact
{
    [SerializableId("stage_id")] int StageId { get; }
    [SerializableId("access")] AccessType Access { get; }
}

public interface IImpactTutorial : IImpact
{
    [SerializableId("tutorial_id")] int TutorialId { get; }
}

[Kind(ImpactType.ImpUnitAdd)]
public interface IImpactUnitAdd : IImpact
{
    [SerializableId("unit")] IUnitAdd? Unit { get; }
}

[Kind(ImpactType.ImpUnitRemove)]
public interface IImpactUnitRemove : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
}

/// <summary>Moves a unit between the team and the reserve.</summary>
[Kind(ImpactType.ImpUnitSetSlot)]
public interface IImpactUnitSetSlot : IImpact
{
    /// <summary>0 means the first healthy unit of the reserve.</summary>
    [SerializableId("unit_id")] int UnitId { get; }

    /// <summary>1 to 3 for a place in the team, -1 for the reserve.</summary>
    [SerializableId("slot")] int SlotId { get; }

    /// <summary>Sends the unit in that place to the reserve. Otherwise the first free place is taken instead, if there is one.</summary>
    [SerializableId("replace")] bool Replace { get; }
}

[Kind(ImpactType.ImpUnitShard)]
public interface IImpactUnitShard : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("shards")] IFormula? Shards { get; }
}

[Kind(ImpactType.ImpWhile, ImpactType.UnitImpWhile)]
public interface IImpactWhile : IImpact
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

[Kind(ImpactType.UnitImpAbility)]
public interface IUnitImpactAbility : IImpact
{
    [SerializableId("ability_id")] int AbilityId { get; }
}

[Kind(ImpactType.UnitImpAnim)]
public interface IUnitImpactAnimFrame : IImpact
{
    [SerializableId("time")] IFormula? TimeFormula { get; }
    [SerializableId("familiar_anim_start")] bool FamiliarAnimStart { get; }
    [SerializableId("turnover")] bool Turnover { get; }
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }
    [SerializableId("shell_duration")] string? ShellDuration { get; }
}

[Kind(ImpactType.UnitImpAnimState)]
public interface IUnitImpactAnimState : IImpact
{
    [SerializableId("state")] float Numbler { get; }
}

[Kind(ImpactType.UnitImpBubble)]
public interface IUnitImpactBubble : IImpact
{
    [SerializableId("phrase")] string? Phrase { get; }
}

[Kind(ImpactType.UnitImpBuff)]
public interface IUnitImpactBuff : IImpact
{
    [SerializableId("buff_id")] int BuffId { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.UnitImpBuffType)]
public interface IUnitImpactBuffType : IImpact
{
    [SerializableId("buff_type_id")] IReadOnlyDictionary<int, int> BuffTypeIds { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.UnitImpColorFilter)]
public interface IUnitImpactColorFilter : IImpact
{
    [SerializableId("color")] string? Color { get; }
}

[Kind(ImpactType.UnitImpExp)]
public interface IUnitImpactExp : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.UnitImpHp)]
public interface IUnitImpactHp : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.ImpUnitInit)]
public interface IIUnitmpactInit : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

[Kind(ImpactType.UnitImpactEscape)]
public interface IUnitImpactLeave : IImpact;

[Kind(ImpactType.UnitImpSummon)]
public interface IUnitImpactSummon : IImpact
{
    [SerializableId("mob_id")] int MobId { get; }
    [SerializableId("slot")] int SlotId { get; }
}

/// <summary>One alternative of a weighted random choice.</summary>
[StaticRecord]
public interface IWeightImpact
{
    [SerializableId("weight")] IFormula? Formula { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
}

/// <summary>One mob of a battle that an impact starts.</summary>
[StaticRecord]
public interface IImpactMobData
{
    [SerializableId("mob_id")] int MobId { get; }
    [SerializableId("wave")] int Wave { get; }
    [SerializableId("position")] int Position { get; }
    [SerializableId("impact_init")] IImpact? Impact { get; }
}

/// <summary>A unit that an impact grants, with its initial progress.</summary>
[StaticRecord]
public interface IUnitAdd
{
    [SerializableId("unit_id")] int Id { get; }
    [SerializableId("shards")] int Shards { get; }
    [SerializableId("stars")] int Stars { get; }
    [SerializableId("exp")] int Exp { get; }
    [SerializableId("level")] int Level { get; }
    [SerializableId("perk_charges")] IReadOnlyDictionary<int, int> PerkCharges { get; }
    [SerializableId("equipment")] IReadOnlyDictionary<int, int> Equipment { get; }
    [SerializableId("equipment_level")] int EquipmentRarity { get; }
    [SerializableId("has_familiar")] bool FamiliarUnlock { get; }
    [SerializableId("assist")] bool Assist { get; }
    [SerializableId("reserve")] bool Reserve { get; }
    [SerializableId("position")] int SlotExplorer { get; }
}
