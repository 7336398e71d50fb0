using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for claiming task rewards.</summary>
[LogicElement(ElementType.Module)]
public sealed class TasksModule(TaskAccessor tasks, ScorersLogic scorers, DropLogic drops, FormulaController formula, ImpactController impact)
{
    public static TasksModule CreateClient(TaskAccessor tasks, ScorersLogic scorers, DropLogic drops, FormulaController formula, ImpactController impact) =>
        new(tasks, scorers, drops, formula, impact);

    /// <summary>
    /// Grants the reward of a task that has reached its target. Does not check whether it was already claimed: the client offers only
    /// open tasks.
    /// </summary>
    [Command]
    public void CompleteTask(int taskId)
    {
        var task = tasks.Static.Tasks[taskId];
        if (!tasks.State.Tasks.ContainsKey(taskId))
        {
            throw new KeyNotFoundException($"The player has no task {taskId}");
        }

        var value = scorers.GetScorer(task.ScorerId, 0);
        var target = formula.Calculate(task.Value, formula.EmptyContext);
        if (target > value)
        {
            throw new InvalidOperationException($"error update task. value = {value} maxValue = {target}");
        }

        impact.ExecuteImpact(task.Impact, impact.Empty, checkCondition: true);
        foreach (var item in task.Items.Values)
        {
            drops.Drop(item);
        }

        drops.UpdateUnitsDrop();
        tasks.State.Tasks[taskId].Complete = true;
        LogicLog.CompleteAchievement(taskId);
    }

    /// <summary>Does nothing: tasks expire by time, not by command.</summary>
    [Command]
    public void UpdateTime(int achievementId)
    {
    }
}
