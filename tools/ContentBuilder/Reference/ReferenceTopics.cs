/*
 * Sorts the members of ImpactType, FormulaType and ConditionType into titled groups, kept as one
 * static table with no logic of its own. The entries come in three blocks: seven topics hold only
 * ImpactType members, the next three only FormulaType, and the last four only ConditionType. Each
 * kind is named under a single topic. The compiler checks that a named member exists, so renaming
 * or removing one breaks the build here, but nothing in the table notices a member that was left
 * out. A kind added to one of the enums therefore needs an entry by hand to stand under a title.
 */
using RiziVuder.Data;

namespace ContentBuilder.Reference;

/// <summary>The topics under which the reference lists the kinds of scripts; a kind that is in none comes last.</summary>
internal static class ReferenceTopics
{
    /// <summary>
    /// The element type is Enum because one array mixes members of three enums, each of them boxed.
    /// Compare them with Equals, or through a collection that uses it: it needs the same enum type
    /// and the same value, so members of two enums that share a number stay distinct. The ==
    /// operator on two Enum references compares the boxes, and is false even for the same member
    /// boxed twice. Topics and kinds keep the order written, so moving an entry changes what a
    /// reader of the table meets first. The readonly keyword protects the field, not the contents
    /// of the shared arrays.
    /// </summary>
    public static readonly (string Title, Enum[] Kinds)[] All =
    [
        ("Sequence, choice and chance",
        [
            ImpactType.ImpContainer, ImpactType.UnitImpContainer, ImpactType.UnitImpExecute, ImpactType.ImpEmbed, ImpactType.ImpExecute,
            ImpactType.ImpCondition, ImpactType.UnitImpCondition, ImpactType.ImpWhile, ImpactType.UnitImpWhile,
            ImpactType.ImpRandomWeight, ImpactType.UnitImpRandomWeight, ImpactType.Impacts, ImpactType.UnitImpacts,
            ImpactType.ImpComment, ImpactType.UnitImpComment,
        ]),
        ("In a battle",
        [
            ImpactType.UnitImpHp, ImpactType.UnitImpBuff, ImpactType.UnitImpBuffType, ImpactType.UnitImpAbility, ImpactType.ImpSetTarget,
            ImpactType.UnitImpSummon, ImpactType.UnitImpactEscape, ImpactType.ImpUnitInit, ImpactType.ImpChangeMana,
            ImpactType.ImpMobsAttack, ImpactType.ImpFinishBattle,
        ]),
        ("Timing and looks of a battle",
        [
            ImpactType.UnitImpAnim, ImpactType.ImpDelay, ImpactType.UnitImpAnimState, ImpactType.UnitImpColorFilter, ImpactType.UnitImpBubble,
            ImpactType.ImpShake,
        ]),
        ("Travellers and the team",
        [
            ImpactType.ImpUnitAdd, ImpactType.ImpUnitRemove, ImpactType.ImpAssistUnsummon, ImpactType.ImpUnitSetSlot, ImpactType.ImpUnitShard,
            ImpactType.ImpFamiliarUnlock, ImpactType.UnitImpExp, ImpactType.ImpPerkCharges,
        ]),
        ("What the player owns",
        [
            ImpactType.ImpChangeMoney, ImpactType.ImpChangeItem, ImpactType.ImpChangeData, ImpactType.ImpPlayerExp, ImpactType.ImpAchievementRemove,
        ]),
        ("Stages and rooms",
        [
            ImpactType.ImpMoveTeam, ImpactType.ImpChangeInteractiveObject, ImpactType.ImpActivateInteractive, ImpactType.ImpChangeStamina,
            ImpactType.ImpBuff, ImpactType.ImpStageAccess, ImpactType.ImpCompleteStage,
        ]),
        ("Talks, music and messages",
        [
            ImpactType.ImpCutScene, ImpactType.ImpBubble, ImpactType.ImpBubbleIntObject, ImpactType.ImpChangeMusic, ImpactType.ImpSoundControl,
            ImpactType.ImpNotifyOffer, ImpactType.ImpNotifyGacha, ImpactType.ImpRating, ImpactType.ImpTutorial, ImpactType.ImpPushOn,
            ImpactType.ImpPushOff, ImpactType.ImpPushRequest, ImpactType.ImpLogEvent,
        ]),

        ("Arithmetic",
        [
            FormulaType.FormulaFloat, FormulaType.FormulaConst, FormulaType.FormulaSum, FormulaType.FormulaDiff, FormulaType.FormulaMult,
            FormulaType.FormulaDiv, FormulaType.FormulaModObjects, FormulaType.FormulaPow, FormulaType.FormulaMin, FormulaType.FormulaMax,
            FormulaType.FormulaRound, FormulaType.FormulaRand, FormulaType.FormulaIf, FormulaType.Formula,
        ]),
        ("Values of a traveller or a foe",
        [
            FormulaType.FormulaUnitParam, FormulaType.FormulaBuff, FormulaType.FormulaMod, FormulaType.UnitInitiative,
            FormulaType.FormulaPerkRarity, FormulaType.FormulaShards,
        ]),
        ("Values of the player and the world", [FormulaType.FormulaScorer, FormulaType.FormulaUtime, FormulaType.FormulaLocale]),

        ("And, or, not",
        [
            ConditionType.CondConjunction, ConditionType.CondDisjunction, ConditionType.CondNegation, ConditionType.ConditionUnitCheck,
            ConditionType.CondCheck, ConditionType.CondUnitConjunction, ConditionType.CondUnitDisjunction, ConditionType.CondUnitNegation,
            ConditionType.Conditions, ConditionType.ConditionsUnit,
        ]),
        ("Numbers and chance", [ConditionType.CondFormula, ConditionType.CondScorer, ConditionType.CondRand]),
        ("The target of a script",
        [
            ConditionType.CondUnitHp, ConditionType.CondUnitMostHp, ConditionType.CondUnitBuff, ConditionType.CondUnitBuffType,
            ConditionType.CondUnitFamiliar, ConditionType.CondUnitRarity, ConditionType.CondUnitMob, ConditionType.CondUnitClass,
            ConditionType.CondUnitWorld, ConditionType.CondUnitTarget, ConditionType.CondUnitMove, ConditionType.CondUnitSlot,
        ]),
        ("The player, the collection and the place",
        [
            ConditionType.CondPlayerLevel, ConditionType.CondItemAvailability, ConditionType.CondRarityUnit, ConditionType.CondFamiliar,
            ConditionType.CondAchievement, ConditionType.CondStage, ConditionType.CondZone, ConditionType.CondAvailability,
            ConditionType.CondPlatform,
        ]),
    ];
}
