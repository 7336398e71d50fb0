using System.Text.RegularExpressions;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static partial class SettingsRules
{
    public static void Check(DesignRules rules)
    {
        var settings = rules.Data.SettingsStatic;
        if (settings.GameSettings == null)
        {
            rules.Missing("settings", "the game reads them while it starts");
        }
        else
        {
            CheckGame(rules, settings.GameSettings);
        }

        if (settings.PlayerSettings == null)
        {
            rules.Missing("player_settings", "the rules read them from the first command on");
        }
        else
        {
            CheckPlayer(rules, settings.PlayerSettings);
        }
    }

    [GeneratedRegex(@"^\d+\.\d+\.\d+$")]
    private static partial Regex Version();

    private static void CheckGame(DesignRules rules, IGameSettings settings)
    {
        const string record = "settings";
        rules.FaultIf(settings.TimeoutUserSaveSuccess <= 0, record, null, "timeout_user_save_success", "must be above 0: the game would save without a pause");
        rules.FaultIf(settings.FinishBattleTimeout <= 0, record, null, "finish_battle_timeout", "must be above 0: the game would start anew after each pause");
        var builds = rules.Data.SettingsStatic.Builds;
        rules.FaultIf(
            builds.Values.All(build => build.Version != settings.AndroidClientVersionCurrent), record, null, "android_client_version_current", "builds has none of this version");
        foreach (var (id, build) in builds)
        {
            rules.FaultIf(!Version().IsMatch(build.Version ?? ""), "builds", id, "version", "must be three whole numbers with points between them");
        }
    }

    private static void CheckPlayer(DesignRules rules, IPlayerSettings settings)
    {
        const string record = "player_settings";
        rules.FaultIf(settings.ManaMax <= 0, record, null, "mana_max", "must be above 0");
        rules.FaultIf(settings.ManaUIMax <= 0, record, null, "mana_ui_max", "must be above 0");
        rules.FaultIf(settings.StageDailyNumber <= 0, record, null, "stage_daily_number", "must be above 0: no stage could be played");
        rules.FaultIf(settings.UnitDuplicateCost <= 0, record, null, "unit_duplicate_cost", "must be above 0");
        rules.FaultIf(settings.BuyStamina <= 0, record, null, "explore_buy_stamina", "must be above 0");
        rules.FaultIf(!settings.StageRefreshCost.ContainsKey(0), record, null, "stage_refresh_cost", "needs a price under the key 0");
        rules.FaultIf(!settings.ExploreRefreshCost.ContainsKey(0), record, null, "explore_stamina_cost", "needs a price under the key 0");

        var steps = settings.HpSegments.Values.Select(segment => segment.Hp).ToList();
        rules.FaultIf(steps.Count == 0 || !steps.SequenceEqual(steps.OrderDescending()), record, null, "hp_segments", "must begin with the largest Hp: the first that fits wins");
    }
}
