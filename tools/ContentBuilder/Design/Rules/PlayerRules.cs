using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class PlayerRules
{
    public static void Check(DesignRules rules)
    {
        CheckLevels(rules, "player_levels", rules.Data.PlayerStatic.Levels.Select(level => (level.Key, level.Value.Level, level.Value.ExpMin)));
        CheckBeginning(rules);
        CheckGifts(rules);
    }

    /// <summary>Levels are counted, so none may be missing.</summary>
    public static void CheckLevels(DesignRules rules, string collection, IEnumerable<(int Id, int Level, int Experience)> levels)
    {
        var last = (Level: 0, Experience: -1);
        foreach (var (id, level, experience) in levels.OrderBy(level => level.Level))
        {
            var check = rules.Of(collection, id);
            check.Must(level == last.Level + 1, "level", $"is {level}, but the previous level is {last.Level}");
            check.Must(level != 1 || experience == 0, "exp_min", "must be 0 at level 1");
            check.Must(experience > last.Experience, "exp_min", "must increase with the level");
            last = (level, experience);
        }

        if (last.Level == 0)
        {
            rules.Missing(collection, "needs level 1");
        }
    }

    /// <summary>The window of a new level lists the currencies that its script gives.</summary>
    private static void CheckGifts(DesignRules rules)
    {
        foreach (var (id, level) in rules.Data.PlayerStatic.Levels)
        {
            var given = rules.Data.Impacts(level.Impact)
                .Where(impact => impact.TemplateLabel == ImpactType.ImpChangeMoney)
                .Cast<IImpactChangeMoney>()
                .GroupBy(gift => gift.MoneyTypeId, gift => (gift.Value as IFormulaFloat)?.ConstValue)
                .ToDictionary(gifts => gifts.Key, gifts => gifts.Sum());
            var isShown = given.Count == level.RewardMoney.Count && given.All(gift => level.RewardMoney.GetValueOrDefault(gift.Key) == gift.Value);
            rules.Of("player_levels", id).Must(isShown, "reward_money_types", "does not match the moneys that impact_init gives");
        }
    }

    /// <summary>The logic gives a new player nothing; all starting items come from these scripts.</summary>
    private static void CheckBeginning(DesignRules rules)
    {
        var data = rules.Data;
        var (id, first) = data.PlayerStatic.Levels.FirstOrDefault(level => level.Value.Level == 1);
        if (first == null)
        {
            return;
        }

        var lobby = data.SettingsStatic.Windows.Values.FirstOrDefault(window => window.OrvanId == "window_lobby");
        var gifts = data.Impacts(first.Impact).Concat(data.Impacts(lobby?.Impact)).ToList();
        Need("a unit with a star and a level", gift => gift is IImpactUnitAdd { TemplateLabel: ImpactType.ImpUnitAdd, Unit: { Stars: > 0, Level: > 0 } });
        Need("money", gift => gift.TemplateLabel == ImpactType.ImpChangeMoney);
        Need("an open stage", gift => gift is IImpactStageAccess { TemplateLabel: ImpactType.ImpStageAccess, Access: AccessType.Unlock });
        Need($"a value of the scorer '{HardCodeIds.CurrentStage}'", gift => gift.TemplateLabel == ImpactType.ImpChangeData
            && data.ScorerStatic.Scorers.GetValueOrDefault(((IImpactChangeScorer)gift).Id)?.Label == HardCodeIds.CurrentStage);

        void Need(string what, Predicate<IImpact> isIt) => rules.Of("player_levels", id).Must(gifts.Exists(isIt), "impact_init", $"a new player needs {what}");
    }
}
