using RiziVuder.Data;

namespace ContentBuilder.Design.Rules;

/// <summary>Checks the records that the game looks up by a fixed name or id.</summary>
internal static class NameRules
{
    private static readonly Dictionary<string, ScorerType> Scorers = new()
    {
        ["exp"] = ScorerType.Impact,
        ["goal"] = ScorerType.Level,
        ["mana"] = ScorerType.Level,
        ["plot_stage"] = ScorerType.Common,
        ["special_goal_complete"] = ScorerType.Level,
        ["special_goal_endtime"] = ScorerType.Level,
        ["stamina"] = ScorerType.Level,
        ["star_1_goal"] = ScorerType.Level,
        ["star_2_goal"] = ScorerType.Level,
        ["star_3_goal"] = ScorerType.Level,
    };

    private static readonly string[] Params =
    [
        "abl_base", "abl_familiar", "abl_ulta", "energy_max", "equip_rarity", "hp", "hp_base", "hp_equip", "hp_max", "init_base", "init_equip",
        "initiative", "level", "stamina", "str_base", "str_equip", "strength", "unit_rarity",
    ];

    private static readonly string[] Texts =
    [
        "battle_buff_title", "battle_head_ability_title", "battle_miss", "battle_popup_quit_text", "battle_popup_quit_title", "battle_title",
        "explore_bubble", "explore_io_title", "explore_map_room_title", "explore_map_title", "explore_reserve_cost", "explore_reserve_title",
        "explore_title", "info_lock_autowin_desc", "info_lock_autowin_title", "info_wait_push_desc", "info_wait_push_title",
        "lobby_btn_achievements_warning_desc", "lobby_btn_achievements_warning_title", "profile_popup_ability_passive_attack",
        "profile_popup_ability_title", "rating_result_btn_close", "rating_result_btn_store", "rating_result_fine", "rating_result_good",
        "timeout_d_h_m", "timeout_h_m", "timeout_m_s", "warn_lock_daily", "warn_lock_daily_title", "zone_stage_auto_left",
        "zone_stage_info_refresh_timeout",
    ];

    public static void Check(DesignRules rules)
    {
        var data = rules.Data;
        Find(rules, "scorers", "label", data.ScorerStatic.Scorers.Values.Select(scorer => scorer.Label), Scorers.Keys);
        Find(rules, "params", "label", data.BattleStatic.BattleParams.Values.Select(param => param.Label), Params);
        Find(rules, "ui_text", "label", data.SettingsStatic.Texts.Values.Select(text => text.Label), Texts);
        Find(rules, "worlds", "orvan_id", data.ExplorerStatic.Worlds.Values.Select(world => world.OrvanId), ["world_Keystone"]);
        Find(rules, "zones", "orvan_id", data.ExplorerStatic.Zones.Values.Select(zone => zone.OrvanId), [HardCodeIds.TutorialZone]);
        Find(rules, "ui_windows", "orvan_id", data.SettingsStatic.Windows.Values.Select(window => window.OrvanId),
            ["window_lobby", "window_daily_task", "window_tutor_task"]);
        Find(rules, "buff_types", "id", data.BattleStatic.BuffType.Keys.Select(id => $"{id}"),
            Enum.GetValues<BuffType>().Where(type => type != BuffType.None).Select(type => $"{(int)type}"));

        foreach (var (id, scorer) in data.ScorerStatic.Scorers)
        {
            if (scorer.Label != null && Scorers.TryGetValue(scorer.Label, out var domain) && scorer.Domain != domain)
            {
                rules.Of("scorers", id).Must(false, "domain", $"'{scorer.Label}' must be {domain}");
            }
        }
    }

    private static void Find(DesignRules rules, string collection, string field, IEnumerable<string?> given, IEnumerable<string> needed)
    {
        foreach (var name in needed.Except(given))
        {
            rules.Missing(collection, $"needs a record with the {field} '{name}'");
        }
    }
}
