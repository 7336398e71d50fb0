using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Claiming what tasks of all kinds promise.</summary>
[LogicElement(ElementType.Module)]
public sealed class TasksModule(TaskAccessor tasks, ScorersLogic scorers, DropLogic drops, FormulaController formula, ImpactController impact)
{
    public static TasksModule CreateClient(TaskAccessor tasks, ScorersLogic scorers, DropLogic drops, FormulaController formula, ImpactController impact) =>
        new(tasks, scorers, drops, formula, impact);

    /// <summary>Pays a task whose target is reached. It doesn't ask whether that has happened before: only what is open is offered.</summary>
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

        tasks.State.Tasks[taskId].Complete = true;
        LogicLog.CompleteAchievement(taskId);
    }

    /// <summary>Changes nothing: tasks end by the clock, not by a command.</summary>
    [Command]
    public void UpdateTime(int achievementId)
    {
    }
}
