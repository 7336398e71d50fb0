using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class PlayerRules
{
    public static void Check(DesignRules rules)
    {
        CheckLevels(rules, "player_levels", rules.Data.PlayerStatic.Levels.Select(level => (level.Key, level.Value.Level, level.Value.ExpMin)));
        CheckBeginning(rules);
        foreach (var (id, task) in rules.Data.TasksStatic.Tasks)
        {
            rules.FaultIf(task.ScorerId == 0, "achievements", id, "scorer_id", "must be given: its value is the progress");
            rules.FaultIf(task.Type == TaskType.None, "achievements", id, "type", "must be given");
            rules.FaultIf(task.Type == TaskType.Mission && !task.Items.ContainsKey(0), "achievements", id, "items", "the first reward of a mission stands under the key 0");
        }
    }

    /// <summary>Levels are counted, so none may be missing.</summary>
    public static void CheckLevels(DesignRules rules, string collection, IEnumerable<(int Id, int Level, int Experience)> levels)
    {
        var last = (Level: 0, Experience: -1);
        foreach (var (id, level, experience) in levels.OrderBy(level => level.Level))
        {
            rules.FaultIf(level != last.Level + 1, collection, id, "level", $"is {level}, but the one before is {last.Level}");
            rules.FaultIf(level == 1 && experience != 0, collection, id, "exp_min", "must be 0 at level 1");
            rules.FaultIf(experience <= last.Experience, collection, id, "exp_min", "must grow with the level");
            last = (level, experience);
        }

        if (last.Level == 0)
        {
            rules.Missing(collection, "needs level 1");
        }
    }

    /// <summary>No rule gives a new player anything: what he or she begins with comes from these scripts.</summary>
    private static void CheckBeginning(DesignRules rules)
    {
        var data = rules.Data;
        var first = data.PlayerStatic.Levels.FirstOrDefault(level => level.Value.Level == 1);
        var lobby = data.SettingsStatic.Windows.Values.FirstOrDefault(window => window.OrvanId == "window_lobby");
        if (first.Value == null)
        {
            return;
        }

        var gifts = data.Impacts(first.Value.Impact).Concat(data.Impacts(lobby?.Impact)).ToList();
        Need(gifts.Any(gift => gift is IImpactUnitAdd { TemplateLabel: ImpactType.ImpUnitAdd, Unit: { Stars: > 0, Level: > 0 } }), "a unit with a star and a level");
        Need(gifts.Any(gift => gift.TemplateLabel == ImpactType.ImpChangeMoney), "money");
        Need(gifts.Any(gift => gift is IImpactStageAccess { TemplateLabel: ImpactType.ImpStageAccess, Access: AccessType.Unlock }), "an open stage");
        Need(
            gifts.Any(gift => gift.TemplateLabel == ImpactType.ImpChangeData && data.ScorerStatic.Scorers.GetValueOrDefault(((IImpactChangeScorer)gift).Id)?.Label == HardCodeIds.CurrentStage),
            $"a value of the scorer '{HardCodeIds.CurrentStage}'");

        void Need(bool isThere, string what) => rules.FaultIf(!isThere, "player_levels", first.Key, "impact_init", $"a new player needs {what}");
    }
}
