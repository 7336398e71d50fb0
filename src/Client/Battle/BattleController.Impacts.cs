/*
 * Connects battle scripts to the client's views and turn queue: one condition asks whose move it
 * is, and the impacts show a bubble, tint a character, switch its animation state or change its
 * initiative. The type of the data argument selects the Execute overload. Each overload looks up
 * its target through GetTargetBattleMemberByContext, which logs a missing member and returns null,
 * so that the impact is skipped.
 */
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using Client.Personages;
using Engine.Text;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using SkiaSharp;
using TurnBasedLogic.Contracts;

namespace Client.Battle;

// The condition and the impacts of battle scripts that only the client can evaluate.
public sealed partial class BattleController :
    IConditionChecker<IUnitConditionMove>,
    IContextImpactExecutor<IUnitImpactBubble>,
    IContextImpactExecutor<IUnitImpactColorFilter>,
    IContextImpactExecutor<IUnitImpactAnimState>,
    IContextImpactExecutor<IIUnitmpactInit>
{
    /// <summary>
    /// The ids are implemented explicitly because one class must give a different Id for each
    /// interface.
    /// </summary>
    ConditionType IConditionChecker<IUnitConditionMove>.Id => ConditionType.CondUnitMove;

    ImpactType IContextImpactExecutor<IUnitImpactBubble>.Id => ImpactType.UnitImpBubble;

    ImpactType IContextImpactExecutor<IUnitImpactColorFilter>.Id => ImpactType.UnitImpColorFilter;

    ImpactType IContextImpactExecutor<IUnitImpactAnimState>.Id => ImpactType.UnitImpAnimState;

    ImpactType IContextImpactExecutor<IIUnitmpactInit>.Id => ImpactType.ImpUnitInit;

    /// <summary>Whether the script's owner is the unit that moved last, or moves next. Never true for a mob.</summary>
    public bool Check(IUnitConditionMove data, IConditionContext? context)
    {
        // An unlisted move type yields the default pair, whose isUnit is false, so the check
        // fails.
        var (id, isUnit) = data.MoveType switch
        {
            MoveType.Current => Initiative.Last,
            MoveType.Next => Initiative.Next,
            _ => default,
        };
        return isUnit && (context as IConditionUnitContext)?.TargetData?.OwnerId == id;
    }

    public void Execute(ContextTargetData context, IUnitImpactBubble data) =>
        GetTargetBattleMemberByContext(context, "bubble")?.GetModule<IPersonageUIModel>()?.ShowBubble(data.Phrase ?? "");

    public void Execute(ContextTargetData context, IUnitImpactColorFilter data)
    {
        // The text is tried as a color code first and then as a color name; if neither can be
        // read, the empty color is applied.
        var color = SKColor.TryParse(data.Color, out var parsed) || ColorNames.TryRead(data.Color ?? "", out parsed) ? parsed : SKColors.Empty;
        GetTargetBattleMemberByContext(context, "color filter")?.RequireModule<IViewModule>().SetColor(color, withShadow: false);
    }

    public void Execute(ContextTargetData context, IUnitImpactAnimState data) =>
        GetTargetBattleMemberByContext(context, "anim state")?.RequireModule<IViewModule>().ChangeState(data.Numbler);

    /// <summary>
    /// The calculator is asked first, so a target it cannot calculate for is skipped without
    /// logging an error. The lookup then serves only as a check that the member exists, and the
    /// cast to int drops any fraction of the result.
    /// </summary>
    public void Execute(ContextTargetData context, IIUnitmpactInit data)
    {
        // A member that falls in this turn has no next turn to shift.
        if (_api.Calculator.CanCalculateFor(context.TargetId) && GetTargetBattleMemberByContext(context, "initiative") != null)
        {
            Initiative.Change(context.TargetId, (int)_api.Calculator.Calculate(data.Value, context.TargetId));
        }
    }

    /// <summary>
    /// The impact name only labels the log message. FindMember also finds a unit that has just
    /// died, so such a target is not reported as missing.
    /// </summary>
    private static AbstractPersonage? GetTargetBattleMemberByContext(ContextTargetData context, string impact)
    {
        var target = FindMember(context.TargetId);
        if (target == null)
        {
            ErrorUtility.Error(
                $"[BattleController]: error execute unit impact {impact}, unit/mob with id = [{context.TargetId}] not found", LogSystemType.Default);
        }

        return target;
    }
}
