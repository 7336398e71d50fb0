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
            rules.Missing("settings", "is missing; the game reads it at start-up");
        }
        else
        {
            CheckGame(rules, settings.GameSettings);
        }

        if (settings.PlayerSettings == null)
        {
            rules.Missing("player_settings", "is missing; the rules read it in every command");
        }
        else
        {
            CheckPlayer(rules.Of("player_settings"), settings.PlayerSettings);
        }
    }

    [GeneratedRegex(@"^\d+\.\d+\.\d+$")]
    private static partial Regex Version();

    private static void CheckGame(DesignRules rules, IGameSettings settings)
    {
        var builds = rules.Data.SettingsStatic.Builds;
        var check = rules.Of("settings");
        check.Must(settings.TimeoutUserSaveSuccess > 0, "timeout_user_save_success", "must be above 0, or the game would save continuously");
        check.Must(settings.FinishBattleTimeout > 0, "finish_battle_timeout", "must be above 0, or every pause would reload the game");
        check.Must(settings.Ticker is not { Condition: null }, "ticker", "needs a condition: it runs every second, and each write saves the whole state");
        check.Must(builds.Values.Any(build => build.Version == settings.AndroidClientVersionCurrent), "android_client_version_current", "no record in builds has this version");
        foreach (var (id, build) in builds)
        {
            rules.Of("builds", id).Must(Version().IsMatch(build.Version ?? ""), "version", "must have the form 1.2.3");
        }
    }

    private static void CheckPlayer(DesignRules.RecordCheck check, IPlayerSettings settings)
    {
        check.Must(settings.ManaMax > 0, "mana_max", "must be above 0");
        check.Must(settings.ManaUIMax > 0, "mana_ui_max", "must be above 0");
        check.Must(settings.StageDailyNumber > 0, "stage_daily_number", "must be above 0, or no stage could be played");
        check.Must(settings.UnitDuplicateCost > 0, "unit_duplicate_cost", "must be above 0");
        check.Must(settings.BuyStamina > 0, "explore_buy_stamina", "must be above 0");
        check.Must(settings.StageRefreshCost.ContainsKey(0), "stage_refresh_cost", "needs a price under the key 0");
        check.Must(settings.ExploreRefreshCost.ContainsKey(0), "explore_stamina_cost", "needs a price under the key 0");

        var steps = settings.HpSegments.Values.Select(segment => segment.Hp).ToList();
        check.Must(steps.Count > 0 && steps.SequenceEqual(steps.OrderDescending()), "hp_segments", "must be sorted by descending Hp: the first match is used");
    }
}
