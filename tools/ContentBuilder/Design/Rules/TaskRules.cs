using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class TaskRules
{
    /// <summary>Each task that rewards for a whole list, and the tasks of that list.</summary>
    private static readonly Dictionary<TaskType, TaskType> Lists = new()
    {
        [TaskType.DailyAllTask] = TaskType.DailyTask,
        [TaskType.TutorialAllTask] = TaskType.TutorialTask,
    };

    public static void Check(DesignRules rules)
    {
        var tasks = rules.Data.TasksStatic.Tasks;
        var changesOfDay = rules.Data.Impacts(rules.Data.SettingsStatic.GameSettings?.Ticker).ToList();
        var reopened = changesOfDay.Where(impact => impact.TemplateLabel == ImpactType.ImpAchievementRemove)
            .Select(impact => ((IImpactAchievementRemove)impact).AchievementId).ToHashSet();
        var reset = changesOfDay.Where(impact => impact.TemplateLabel == ImpactType.ImpChangeData).Cast<IImpactChangeScorer>()
            .Where(change => change.Operator == OperationType.Set).Select(change => change.Id).ToHashSet();
        foreach (var (id, task) in tasks)
        {
            var check = rules.Of("achievements", id);
            var isDaily = task.Type is TaskType.DailyTask or TaskType.DailyAllTask;
            check.MustHave(task.ScorerId, "scorer_id");
            check.MustHave((int)task.Type, "type");
            check.Must(!isDaily || reopened.Contains(id), "", "is a daily task, so the script new_day must open it again");
            check.Must(!isDaily || reset.Contains(task.ScorerId), "scorer_id", "counts for a daily task, so the script new_day must set it to 0");
            check.Must(task.Type != TaskType.Mission || task.Items.ContainsKey(0), "items", "the first reward of a mission must have the key 0");
            if (Lists.TryGetValue(task.Type, out var list) && task.Value is IFormulaFloat { TemplateLabel: FormulaType.FormulaFloat, ConstValue: var goal })
            {
                var count = tasks.Values.Count(other => other.Type == list);
                check.Must(goal == count, "scorer_limit", $"is {goal}, but the list has {count} tasks");
            }
        }
    }
}
