/*
 * Registers the impacts that group effects into frames and give those frames their timing, target
 * and animation data. The executors turn formulas into seconds and pass them to the frame logic,
 * choosing the kind of batch by battle mode and ability phase. Running an ability also sets the
 * shared battle context, which other impacts of the same script read.
 */
using System.Globalization;
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Impacts;

/// <summary>Impacts that control when and how the client shows the effects of other impacts.</summary>
internal sealed class FrameImpacts(ImpactController impacts, FormulaController formulas, ContextLogic context, ApplyChangeLogic frames, UnitsAccessor units)
{
    public void Register()
    {
        impacts.RegisterImpact<IUnitImpactAbility>(ImpactType.UnitImpAbility, RunAbility);
        impacts.RegisterImpact<IUnitImpactAnimFrame>(ImpactType.UnitImpAnim, (impact, target) =>
        {
            frames.BatchAbilityInFrame();
            // The duration is text and is parsed with the invariant culture, so "0.5" means the
            // same on every device. Missing or unreadable text gives null, not 0.
            frames.SetFrameData(new()
            {
                FamiliarAnimStart = impact.FamiliarAnimStart,
                Turnover = impact.Turnover,
                OrvanId = impact.OrvanObjectId,
                ShellDuration = float.TryParse(impact.ShellDuration, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) ? seconds : null,
                Time = GetSeconds(impact.TimeFormula, target),
            });
        });
        impacts.RegisterImpact<IImpactDelay>(ImpactType.ImpDelay, Pause);
        impacts.RegisterImpact<IImpactSetTarget>(ImpactType.ImpSetTarget, (_, target) =>
        {
            if (target?.TargetData == null)
            {
                Logger.Error("Context is null", this);
                return;
            }

            frames.SetAbilityTarget(target.TargetData.TargetId);
        });
    }

    /// <summary>A mob's script chooses the ability; its cost is charged later in the turn.</summary>
    private void RunAbility(IUnitImpactAbility impact, ImpactContext? target)
    {
        if (context.IsAbilityPhase)
        {
            frames.BatchAbilityInFrame();
        }
        else
        {
            frames.BatchBattle();
        }

        // The context has to be set before the ability's script runs: MemberImpacts uses
        // CurrentAbility to mark who was hurt or healed, and TurnType to recognise buffs applied
        // in the member's own turn. Only CurrentAbility is reset afterwards; TurnType and
        // InternalAbility keep their values.
        context.TurnType = BattleTurnResultType.ActiveAbility;
        context.InternalAbility = impact.AbilityId;
        context.CurrentAbility = impact.AbilityId;
        impacts.ExecuteImpact(units.Static.Abilities[impact.AbilityId].Impact, target, checkCondition: true);
        context.CurrentAbility = 0;
    }

    private void Pause(IImpactDelay impact, ImpactContext? target)
    {
        var seconds = GetSeconds(impact.Value, target);
        // A cutscene batch takes the pause directly. In a battle the batch call comes first and
        // the pause is then set as frame data, on the ability frame or the other frame according
        // to the phase.
        if (!context.BattleMode)
        {
            frames.BatchCutScene(seconds);
        }
        else if (context.IsAbilityPhase)
        {
            frames.BatchAbilityInFrame();
            frames.SetFrameData(new() { Time = seconds });
        }
        else
        {
            frames.BatchOtherInFrame();
            frames.SetOtherData(new() { Time = seconds });
        }
    }

    private float GetSeconds(IFormula? formula, ImpactContext? target) => (float)formulas.Calculate(formula, FormulaContext.Create(target));
}
