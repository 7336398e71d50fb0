/*
 * Registers the handlers for impacts that open or close stages, change interactive objects,
 * prepare or end a battle, log events and reopen tasks. Two of them share the battle state: one
 * generates it, after storing the start, win and lose impacts in the context, and the other marks
 * it as won or lost. Register has to run before any of these impacts is executed.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Impacts;

/// <summary>Impacts on stages and their objects, on whole battles, and on the player's recorded progress.</summary>
internal sealed class StageImpacts(
    ImpactController impacts,
    ContextLogic context,
    BattleLogic battles,
    BattleAccessor battle,
    ExplorerAccessor explorer,
    SettingsAccessor settings,
    TaskAccessor tasks)
{
    public void Register()
    {
        impacts.RegisterImpact<IImpactStageAccess>(ImpactType.ImpStageAccess, (impact, _) => ChangeAccess(impact));
        impacts.RegisterImpact<IImpactInteractiveObject>(ImpactType.ImpChangeInteractiveObject, (impact, _) =>
            explorer.SetInteractiveObject(impact.InteractiveObjectId, impact));
        impacts.RegisterImpact<IImpactMobAttack>(ImpactType.ImpMobsAttack, (impact, _) => PrepareBattle(impact));
        impacts.RegisterImpact<IImpactFinishBattle>(ImpactType.ImpFinishBattle, (impact, _) =>
        {
            var data = battle.State.Data ?? throw new InvalidOperationException("No battle");
            // Only the status changes. The battle data stays in place, and as long as it does,
            // PrepareBattle refuses another battle.
            data.Status = impact.IsVictory ? BattleStatus.Win : BattleStatus.Lose;
        });
        impacts.RegisterImpact<IImpactLogEvent>(ImpactType.ImpLogEvent, (impact, _) => LogicLog.Event(impact.EventId, impact.EventValue));
        impacts.RegisterImpact<IImpactAchievementRemove>(ImpactType.ImpAchievementRemove, (impact, _) => ReopenTask(impact.AchievementId));
    }

    private void ChangeAccess(IImpactStageAccess impact)
    {
        var stage = explorer.GetStage(impact.StageId);
        switch (impact.Access)
        {
            // A stage that is already open keeps its DailyNumber, so a repeated unlock does not
            // give back used runs. Unlocking a locked stage sets the full number again. Both cases
            // are logged.
            case AccessType.Unlock when stage.IsUnlock:
                break;
            case AccessType.Unlock:
                stage.IsUnlock = true;
                stage.DailyNumber = settings.Settings.PlayerSettings!.StageDailyNumber;
                break;
            case AccessType.Lock:
                stage.IsUnlock = false;
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(impact), impact.Access, null);
        }

        LogicLog.StageAccess(impact.StageId, impact.Access);
    }

    /// <summary>The battle waits until the client starts it.</summary>
    private void PrepareBattle(IImpactMobAttack impact)
    {
        if (battle.State.Data != null)
        {
            Logger.Error("Attempt to start battle 2", this);
            return;
        }

        // The context is written only after the check above, so a refused call leaves the impacts
        // of the existing battle as they were.
        context.ImpactInit = impact.ImpactInit;
        context.ImpactLose = impact.ImpactLose;
        context.ImpactWin = impact.ImpactWin;
        battles.GenerateBattleState(impact.Mobs, impact.OrvanObjectId, impact.Description);
    }

    private void ReopenTask(int taskId)
    {
        // Only the Complete flag is cleared. An id without a stored task is reported, and no task
        // is created for it.
        if (tasks.State.Tasks.TryGetValue(taskId, out var task))
        {
            task.Complete = false;
        }
        else
        {
            Logger.Error($"no task id = {taskId}", this);
        }
    }
}
