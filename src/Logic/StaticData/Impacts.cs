using RiziVuder.Data;
using TurnBasedLogic.Core;

// Each interface after the first exposes one kind's fields. The record holds the fields of all kinds, in order of first declaration.
namespace RiziVuder.Logic.Static;

/// <summary>An effect that the rules carry out; scripts are trees of them.</summary>
[StaticRecord, BaseContainer("template_label")]
public interface IImpact
{
    [SerializableId("template_id")] ImpactType TemplateLabel { get; }

    /// <summary>
    /// The impact runs only if this holds; omitted, it always runs. A loop checks it before each pass, <c>UnitImpExecute</c> filters its
    /// targets by that of its <c>impact_unit</c>.
    /// </summary>
    [SerializableId("condition")] ICondition? Condition { get; }
}

/// <summary>Runs the impact in <c>type</c>.</summary>
[Kind(Data.ImpactType.Impacts, Data.ImpactType.UnitImpacts)]
public interface IImpactBase : IImpact
{
    [SerializableId("type")] IImpact? ImpactType { get; }
}

/// <summary>Runs another impact.</summary>
[Kind(ImpactType.ImpExecute)]
public interface IImpactExecute : IImpact
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

/// <summary>Selects units or mobs and runs an impact on each of them: each becomes the target once, while the owner stays.</summary>
[Kind(ImpactType.UnitImpExecute)]
public interface IUnitImpactExecute : IImpact
{
    /// <summary>Its <c>condition</c> first filters the selected members.</summary>
    [SerializableId("impact_unit")] IImpact? ImpactUnit { get; }

    /// <summary>Which of the filtered members to use. Omitted, all of them.</summary>
    [SerializableId("condition_type")] ConditionTargetType ConditionType { get; }

    /// <summary>Whom to select; required.</summary>
    [SerializableId("target")] ContextTargetType Target { get; }
}

/// <summary>Runs the impacts of a list in order.</summary>
[Kind(ImpactType.UnitImpContainer)]
public interface IUnitImpactContainer : IImpact
{
    /// <summary><c>First</c> stops after the first entry whose condition holds: if, else if, else. Omitted, all entries run.</summary>
    [SerializableId("target_type")] UnitImpactType UnitImpactType { get; }
    [SerializableId("block")] IReadOnlyDictionary<int, IImpact> Impacts { get; }
}

/// <summary>Runs all impacts of a list in order.</summary>
[Kind(ImpactType.ImpContainer)]
public interface IImpactContainer : IImpact
{
    [SerializableId("block")] IReadOnlyDictionary<int, IImpact> Impacts { get; }
}

/// <summary>Runs a shared script. A name in place of an impact means the same.</summary>
[Kind(ImpactType.ImpEmbed)]
public interface IImpactEmbed : IImpact
{
    [SerializableId("impact_id")] int ImpactId { get; }
}

/// <summary>Opens a completed task again; its counter stays.</summary>
[Kind(ImpactType.ImpAchievementRemove)]
public interface IImpactAchievementRemove : IImpact
{
    [SerializableId("achievement_id")] int AchievementId { get; }
}

/// <summary>
/// Uses a thing of the room for the player, even in a battle. It runs the activations that are <c>auto</c> and have the trigger
/// <c>Impact</c>; without any, a window asks the player.
/// </summary>
[Kind(ImpactType.ImpActivateInteractive)]
public interface IImpactActivateInteractiveObject : IImpact
{
    [SerializableId("interactive_object_id")] int InteractiveObjectId { get; }
}

/// <summary>Sends the guest away, also out of a running battle.</summary>
[Kind(ImpactType.ImpAssistUnsummon)]
public interface IImpactAssistUncommon : IImpact
{
    /// <summary>Has no effect: there is only one guest.</summary>
    [SerializableId("unit_id")] int UnitId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("emoji")] string? Emoji { get; }

    /// <summary>Has no effect; let the guest speak in a cut-scene before.</summary>
    [SerializableId("phrase")] string? Phrase { get; }
}

/// <summary>Shows a speech bubble above a member of the team, in a stage.</summary>
[Kind(ImpactType.ImpBubble)]
public interface IImpactBubble : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("phrase")] string? Phrase { get; }
}

/// <summary>Shows a speech bubble above a thing of the current room.</summary>
[Kind(ImpactType.ImpBubbleIntObject)]
public interface IImpactBubbleIntObject : IImpact
{
    [SerializableId("interactive_object_id")] int InteractiveObjectId { get; }
    [SerializableId("phrase")] string? Phrase { get; }
}

/// <summary>Gives the whole team a buff for the run; its modifiers count outside battles.</summary>
[Kind(ImpactType.ImpBuff)]
public interface IImpactBuff : IImpact
{
    [SerializableId("buff_id")] int BuffId { get; }

    /// <summary>Is only stored: the modifiers count once, whatever it is.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Changes how many pieces of an item the player has.</summary>
[Kind(ImpactType.ImpChangeItem)]
public interface IImpactChangeInventory : IImpact
{
    [SerializableId("item_id")] int InventoryId { get; }
    [SerializableId("operator")] OperationType Operator { get; }

    /// <summary>Changes what the team carries in this run instead of what the player owns.</summary>
    [SerializableId("inventory")] bool IsExplorer { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Adds mana to the current run, or takes it if the value is negative.</summary>
[Kind(ImpactType.ImpChangeMana)]
public interface IImpactChangeMana : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }

    /// <summary>Lets the mana rise above <c>mana_max</c> and fall below 0. Otherwise it stops there.</summary>
    [SerializableId("oversize")] bool Oversize { get; }
}

/// <summary>Changes how much of a currency the player has.</summary>
[Kind(ImpactType.ImpChangeMoney)]
public interface IImpactChangeMoney : IImpact
{
    [SerializableId("money_type_id")] int MoneyTypeId { get; }
    [SerializableId("operator")] OperationType Operator { get; }
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Changes the music of a stage.</summary>
[Kind(ImpactType.ImpChangeMusic)]
public interface IImpactChangeMusic : IImpact
{
    /// <summary>The music's name; empty stops the music.</summary>
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }

    /// <summary>Has no effect: the music's own settings define how it fades.</summary>
    [SerializableId("transition")] int Transition { get; }

    /// <summary>From 1 on, only music of the same or a higher priority can replace it.</summary>
    [SerializableId("priority")] int Priority { get; }
}

/// <summary>Takes one charge of a perk from the first team member that has one; unlimited charges stay. Fails if none has any.</summary>
[Kind(ImpactType.ImpPerkCharges)]
public interface IImpactChangePerkCharges : IImpact
{
    [SerializableId("perk_id")] int PerkId { get; }

    /// <summary>Has no effect: it is always one charge.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Changes a counter.</summary>
[Kind(ImpactType.ImpChangeData)]
public interface IImpactChangeScorer : IImpact
{
    /// <summary>The counter.</summary>
    [SerializableId("parameter")] int Id { get; }
    [SerializableId("operator")] OperationType Operator { get; }
    [SerializableId("value")] IFormula? Value { get; }

    /// <summary>Whose value to change, if each stage has its own; 0 means the current stage.</summary>
    [SerializableId("stage_id")] int StageId { get; }
}

/// <summary>Adds energy to the current run, or takes it if the value is negative. It never falls below 0.</summary>
[Kind(ImpactType.ImpChangeStamina)]
public interface IImpactChangeStamina : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Ends the run as completed.</summary>
[Kind(ImpactType.ImpCompleteStage)]
public interface IImpactCompleteStage : IImpact;

[Kind(ImpactType.ImpCondition, ImpactType.UnitImpCondition)]
public interface IImpactCondition : IImpact
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

/// <summary>Plays a cut-scene when the running command is over.</summary>
[Kind(ImpactType.ImpCutScene)]
public interface IImpactCutSceneData : IImpact
{
    [SerializableId("cutscene_id")] int CutSceneId { get; }
}

/// <summary>Delays everything that the following impacts show; the rules calculate on at once.</summary>
[Kind(ImpactType.ImpDelay)]
public interface IImpactDelay : IImpact
{
    /// <summary>
    /// In a battle, the second of the running phase or ability at which the following results show. Elsewhere, the seconds to wait.
    /// </summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Gives a unit that the player has its familiar.</summary>
[Kind(ImpactType.ImpFamiliarUnlock)]
public interface IImpactFamiliarUnlock : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
}

/// <summary>Decides the running battle.</summary>
[Kind(ImpactType.ImpFinishBattle)]
public interface IImpactFinishBattle : IImpact
{
    /// <summary>True wins the battle, false loses it.</summary>
    [SerializableId("result")] bool IsVictory { get; }
}

/// <summary>Replaces the state of a thing in the current stage. All fields count: what is omitted is switched off.</summary>
[Kind(ImpactType.ImpChangeInteractiveObject)]
public interface IImpactInteractiveObject : IImpact
{
    [SerializableId("interactive_object_id")] int InteractiveObjectId { get; }

    /// <summary>Whether the thing is visible and usable; required.</summary>
    [SerializableId("availibility")] AvailibilityType Availibility { get; }

    /// <summary>Whether the thing is highlighted while the team can reach it.</summary>
    [SerializableId("backlight")] bool Backlight { get; }

    /// <summary>Whether the thing is on the map.</summary>
    [SerializableId("minimap_visability")] bool MinimapVisability { get; }

    /// <summary>Whether the thing bars the way.</summary>
    [SerializableId("impassable")] bool Impassable { get; }

    /// <summary>Whether the name plate warns of danger.</summary>
    [SerializableId("danger")] bool Danger { get; }
}

/// <summary>Reports an event to the analytics.</summary>
[Kind(ImpactType.ImpLogEvent)]
public interface IImpactLogEvent : IImpact
{
    [SerializableId("event_id")] int EventId { get; }

    /// <summary>A number that is reported with the event.</summary>
    [SerializableId("event_value")] int EventValue { get; }
}

/// <summary>Prepares a battle with the team; it starts when the foes stand in their places.</summary>
[Kind(ImpactType.ImpMobsAttack)]
public interface IImpactMobAttack : IImpact
{
    [SerializableId("mobs")] IReadOnlyDictionary<int, IImpactMobData> Mobs { get; }

    /// <summary>The formation in which the foes stand: <c>masters</c> is the template <c>scenes/formation-masters.xml</c>.</summary>
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }

    /// <summary>Runs after a won battle.</summary>
    [SerializableId("impact_win")] IImpact? ImpactWin { get; }

    /// <summary>Runs after a lost battle, and after one that the player left.</summary>
    [SerializableId("impact_lose")] IImpact? ImpactLose { get; }

    /// <summary>Runs when the battle starts, before any ability.</summary>
    [SerializableId("impact_init")] IImpact? ImpactInit { get; }

    /// <summary>Is shown with the battle's progress, when the player taps it in the header.</summary>
    [SerializableId("description")] string? Description { get; }
}

/// <summary>Moves the team to a point of a room. Outside a run it starts one, in that room.</summary>
[Kind(ImpactType.ImpMoveTeam)]
public interface IImpactMoveTeamData : IImpact
{
    [SerializableId("room_id")] int RoomId { get; }

    /// <summary>Has no effect.</summary>
    [SerializableId("move_effect")] int MoveEffect { get; }

    /// <summary>A point of the room's drawing.</summary>
    [SerializableId("point_id")] string? Point { get; }

    /// <summary>Where the team faces afterwards. Omitted, it keeps its direction.</summary>
    [SerializableId("direction")] DirectionType Direction { get; }
}

/// <summary>Adds to the player's experience.</summary>
[Kind(ImpactType.ImpPlayerExp)]
public interface IImpactPlayerExp : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Cancels planned notifications.</summary>
[Kind(ImpactType.ImpPushOff)]
public interface IImpactPushOff : IImpact
{
    [SerializableId("push_types")] IReadOnlyDictionary<int, int> PushIds { get; }
}

/// <summary>Plans a notification; it replaces the planned one of the same type.</summary>
[Kind(ImpactType.ImpPushOn)]
public interface IImpactPushOn : IImpact
{
    [SerializableId("push_type")] int PushId { get; }
    [SerializableId("description")] string? Description { get; }

    /// <summary>When it appears, in Unix seconds: <c>FormulaUtime</c> plus the wait.</summary>
    [SerializableId("time")] IFormula? TimeFormula { get; }
}

public interface IImpactPushRequest : IImpact
{
    [SerializableId("description")] string? Description { get; }
}

/// <summary>Runs one of several impacts, drawn at random.</summary>
[Kind(ImpactType.ImpRandomWeight, ImpactType.UnitImpRandomWeight)]
public interface IImpactRandomWeight : IImpact
{
    /// <summary>Alternatives whose impact has a condition that doesn't hold are not drawn.</summary>
    [SerializableId("random")] IReadOnlyDictionary<int, IWeightImpact> Weights { get; }
}

/// <summary>Asks the player to rate the game.</summary>
[Kind(ImpactType.ImpRating)]
public interface IImpactRating : IImpact;

/// <summary>Marks the target for the effects of the running ability. The member that the player chose is marked already.</summary>
[Kind(ImpactType.ImpSetTarget)]
public interface IImpactSetTarget : IImpact;

/// <summary>Shakes the camera. Both intensities must be above 0, or it only zooms.</summary>
[Kind(ImpactType.ImpShake)]
public interface IImpactShake : IImpact
{
    /// <summary>The seconds in which the shaking fades away.</summary>
    [SerializableId("delay")] float Delay { get; }

    /// <summary>The largest shift, in units of the scene.</summary>
    [SerializableId("intensityPosition")] float IntensityPosition { get; }

    /// <summary>The largest rotation, in degrees.</summary>
    [SerializableId("intensityRotation")] float IntensityRotation { get; }

    /// <summary>Has no effect on a desktop.</summary>
    [SerializableId("vibration")] bool Vibration { get; }
}

/// <summary>Advertises a wish in a dialog.</summary>
[Kind(ImpactType.ImpNotifyGacha)]
public interface IImpactShowGacha : IImpact
{
    [SerializableId("gacha_id")] int GachaId { get; }
}

/// <summary>Opens the dialog of an offer.</summary>
[Kind(ImpactType.ImpNotifyOffer, ImpactType.ImpPushRequest)]
public interface IImpactShowOffer : IImpact
{
    [SerializableId("offer_id")] int OfferId { get; }
}

/// <summary>Starts or stops a sound in a stage.</summary>
[Kind(ImpactType.ImpSoundControl)]
public interface IImpactSoundControl : IImpact
{
    /// <summary>The sound's id. It is looked up in the stage, then in the room, then in the HUD.</summary>
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }

    /// <summary>0 starts the sound, 1 stops it.</summary>
    [SerializableId("state")] int State { get; }
}

/// <summary>Unlocks or locks a stage.</summary>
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

/// <summary>Gives the player a unit, or shards of it if the player has it already.</summary>
[Kind(ImpactType.ImpUnitAdd)]
public interface IImpactUnitAdd : IImpact
{
    [SerializableId("unit")] IUnitAdd? Unit { get; }
}

/// <summary>Takes a unit from the player, with all its progress.</summary>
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

/// <summary>Adds shards of a unit, or takes them if the number is negative.</summary>
[Kind(ImpactType.ImpUnitShard)]
public interface IImpactUnitShard : IImpact
{
    [SerializableId("unit_id")] int UnitId { get; }
    [SerializableId("shards")] IFormula? Shards { get; }
}

/// <summary>Repeats an impact as long as the <c>condition</c> holds, at most 10,000 times.</summary>
[Kind(ImpactType.ImpWhile, ImpactType.UnitImpWhile)]
public interface IImpactWhile : IImpact
{
    [SerializableId("impact")] IImpact? Impact { get; }
}

/// <summary>Uses an ability of the owner. In a mob's <c>ai</c> it is the mob's action for this turn.</summary>
[Kind(ImpactType.UnitImpAbility)]
public interface IUnitImpactAbility : IImpact
{
    [SerializableId("ability_id")] int AbilityId { get; }
}

/// <summary>Sets the moment at which the results of the following impacts show, and what flies or appears then.</summary>
[Kind(ImpactType.UnitImpAnim)]
public interface IUnitImpactAnimFrame : IImpact
{
    /// <summary>
    /// Seconds since the ability began. In abilities, better a moment of the clip: <c>Hit</c>, <c>Cast</c>, <c>Shoot</c> or
    /// <c>Familiar</c>.
    /// </summary>
    [SerializableId("time")] IFormula? TimeFormula { get; }

    /// <summary>The familiar joins the attack at this moment.</summary>
    [SerializableId("familiar_anim_start")] bool FamiliarAnimStart { get; }

    /// <summary>The next turn may start at this moment, while the ability is still playing.</summary>
    [SerializableId("turnover")] bool Turnover { get; }

    /// <summary>
    /// The projectile or effect. In abilities <c>shot</c> and <c>lands</c>, which stand for those in <c>art/abilities.csv</c>.
    /// </summary>
    [SerializableId("orvan_id")] string? OrvanObjectId { get; }

    /// <summary>The seconds that the projectile flies to each target. 0: it plays as an effect on them instead.</summary>
    [SerializableId("shell_duration")] string? ShellDuration { get; }
}

/// <summary>Shows another state of the target's figure, such as what a foe is about to do.</summary>
[Kind(ImpactType.UnitImpAnimState)]
public interface IUnitImpactAnimState : IImpact
{
    /// <summary>The state's number in <c>data-states</c> of the puppet.</summary>
    [SerializableId("state")] float Numbler { get; }
}

/// <summary>Shows a speech bubble above the target, in a battle.</summary>
[Kind(ImpactType.UnitImpBubble)]
public interface IUnitImpactBubble : IImpact
{
    [SerializableId("phrase")] string? Phrase { get; }
}

/// <summary>Adds stacks of a buff to the target, or removes them if the number is negative.</summary>
[Kind(ImpactType.UnitImpBuff)]
public interface IUnitImpactBuff : IImpact
{
    [SerializableId("buff_id")] int BuffId { get; }

    /// <summary>The number of stacks. The buff ends when none is left.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Removes buffs of certain types from the target, each with all its stacks.</summary>
[Kind(ImpactType.UnitImpBuffType)]
public interface IUnitImpactBuffType : IImpact
{
    [SerializableId("buff_type_id")] IReadOnlyDictionary<int, int> BuffTypeIds { get; }

    /// <summary>How many buffs to remove at most, as a negative number: -2 removes two.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Tints the target in a battle.</summary>
[Kind(ImpactType.UnitImpColorFilter)]
public interface IUnitImpactColorFilter : IImpact
{
    /// <summary>A colour such as <c>#ff8800</c>, or its name. White removes the tint; an unknown colour hides the figure.</summary>
    [SerializableId("color")] string? Color { get; }
}

/// <summary>Gives the target experience, with the rewards of each level that it reaches. Guests gain none.</summary>
[Kind(ImpactType.UnitImpExp)]
public interface IUnitImpactExp : IImpact
{
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Heals the target, or hurts it if the value is negative.</summary>
[Kind(ImpactType.UnitImpHp)]
public interface IUnitImpactHp : IImpact
{
    /// <summary>Points of health. Healing stops at the maximum.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Shifts the target's next turn.</summary>
[Kind(ImpactType.ImpUnitInit)]
public interface IIUnitmpactInit : IImpact
{
    /// <summary>Is added to the count until the target's turn: a negative number lets it act sooner.</summary>
    [SerializableId("value")] IFormula? Value { get; }
}

/// <summary>Lets the target leave the battle. A unit goes to the reserve with its health; a mob counts as beaten and drops its loot.</summary>
[Kind(ImpactType.UnitImpactEscape)]
public interface IUnitImpactLeave : IImpact;

/// <summary>Brings another mob into the battle, on the side of the foes. Nothing happens without a free place.</summary>
[Kind(ImpactType.UnitImpSummon)]
public interface IUnitImpactSummon : IImpact
{
    [SerializableId("mob_id")] int MobId { get; }

    /// <summary>The place in the formation. 0 or a taken place means the first free one.</summary>
    [SerializableId("slot")] int SlotId { get; }
}

/// <summary>One alternative of a weighted random choice.</summary>
[StaticRecord]
public interface IWeightImpact
{
    /// <summary>The chance in relation to the other weights.</summary>
    [SerializableId("weight")] IFormula? Formula { get; }
    [SerializableId("impact")] IImpact? Impact { get; }
}

/// <summary>One mob of a battle that an impact starts.</summary>
[StaticRecord]
public interface IImpactMobData
{
    [SerializableId("mob_id")] int MobId { get; }

    /// <summary>Counts from 1, without gaps. The next wave comes when the one before is beaten.</summary>
    [SerializableId("wave")] int Wave { get; }

    /// <summary>The place in the formation, from 1.</summary>
    [SerializableId("position")] int Position { get; }

    /// <summary>Runs with the mob as owner and target when its wave arrives.</summary>
    [SerializableId("impact_init")] IImpact? Impact { get; }
}

/// <summary>A unit that an impact grants, with its initial progress.</summary>
[StaticRecord]
public interface IUnitAdd
{
    [SerializableId("unit_id")] int Id { get; }

    /// <summary>The shards that it already has for its next star.</summary>
    [SerializableId("shards")] int Shards { get; }
    [SerializableId("stars")] int Stars { get; }

    /// <summary>The experience that it already has.</summary>
    [SerializableId("exp")] int Exp { get; }
    [SerializableId("level")] int Level { get; }

    /// <summary>The charges that its perks start with.</summary>
    [SerializableId("perk_charges")] IReadOnlyDictionary<int, int> PerkCharges { get; }

    /// <summary>The item in each of its slots, by slot.</summary>
    [SerializableId("equipment")] IReadOnlyDictionary<int, int> Equipment { get; }

    /// <summary>The stars of its equipment.</summary>
    [SerializableId("equipment_level")] int EquipmentRarity { get; }

    /// <summary>Whether it comes with its familiar.</summary>
    [SerializableId("has_familiar")] bool FamiliarUnlock { get; }

    /// <summary>It joins as a guest for this run only, also in a running battle. There can be one.</summary>
    [SerializableId("assist")] bool Assist { get; }

    /// <summary>Has no effect: <c>position</c> decides.</summary>
    [SerializableId("reserve")] bool Reserve { get; }

    /// <summary>
    /// 1 to 3 for a place in the team, -1 for none. If the place is taken, the unit joins without one. A guest always takes place 4.
    /// </summary>
    [SerializableId("position")] int SlotExplorer { get; }
}
