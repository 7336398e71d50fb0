using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class EconomyRules
{
    public static void Check(DesignRules rules)
    {
        CheckIds(rules);
        CheckMoneys(rules);
        CheckShop(rules);
        foreach (var (id, gacha) in rules.Data.InventoryStatic.GachaItems)
        {
            CheckLastPrice(rules, id, "prices1", gacha.Prices1);
            CheckLastPrice(rules, id, "prices10", gacha.Prices10);
        }

        foreach (var (id, item) in rules.Data.InventoryStatic.Inventories)
        {
            rules.FaultIf(
                item.Time is IFormulaFloat { TemplateLabel: FormulaType.FormulaFloat, ConstValue: > 0 and < 1 }, "items", id, "duration", "must be 0 or at least a second");
        }
    }

    /// <summary>Lists of rewards hold them side by side, by their id alone.</summary>
    private static void CheckIds(DesignRules rules)
    {
        var data = rules.Data;
        var taken = new Dictionary<int, string>();
        foreach (var (collection, ids) in new[]
        {
            ("units", data.UnitsStatic.Units.Keys),
            ("items", data.InventoryStatic.Inventories.Keys),
            ("scorers", data.ScorerStatic.Scorers.Keys),
            ("offers", data.ShopStatic.Offers.Keys),
            ("gacha", data.InventoryStatic.GachaItems.Keys),
        })
        {
            foreach (var id in ids.Where(id => !taken.TryAdd(id, collection)))
            {
                rules.Fault(collection, id, "id", $"is taken in {taken[id]}");
            }
        }
    }

    private static void CheckMoneys(DesignRules rules)
    {
        foreach (var (id, money) in rules.Data.ScorerStatic.Moneys)
        {
            rules.FaultIf(money.ScorerId == 0 && string.IsNullOrEmpty(money.AdvertId), "money_types", id, "scorer_id", "must be given: it holds the balance");
        }

        foreach (var id in PaidMoneys(rules).Distinct())
        {
            var scorer = rules.Data.ScorerStatic.Moneys.GetValueOrDefault(id)?.ScorerId;
            rules.FaultIf(
                scorer != null && rules.Data.ScorerStatic.Scorers.GetValueOrDefault(scorer.Value) is { Domain: not ScorerType.Common },
                "money_types", id, "scorer_id", "is paid with, so its scorer must be Common");
        }
    }

    private static IEnumerable<int> PaidMoneys(DesignRules rules)
    {
        var data = rules.Data;
        var units = data.UnitsStatic;
        var settings = data.SettingsStatic.PlayerSettings;
        var prices = data.ShopStatic.Goods.Values.SelectMany(good => good.Price.Values)
            .Concat(units.AbilityLevels.Values.SelectMany(level => level.BaseAttackPrice.Values.Concat(level.UpgradeAttackPrice.Values).Concat(level.UltAttackPrice.Values)))
            .Concat(units.UnitLevels.Values.SelectMany(level => level.Prices.Values))
            .Concat(units.Perks.Values.SelectMany(perk => perk.Rarities.Values).Concat(units.Units.Values.SelectMany(unit => unit.EquipmentRarities.Values)).SelectMany(step => step.Prices.Values))
            .Concat(data.InventoryStatic.GachaItems.Values.SelectMany(gacha => gacha.Prices1.Values.Concat(gacha.Prices10.Values)).SelectMany(price => price.Prices.Values))
            .Concat(data.ExplorerStatic.Stages.Values.Select(stage => stage.Price).OfType<IPrice>())
            .Concat((settings?.StageRefreshCost.Values ?? []).Concat(settings?.ExploreRefreshCost.Values ?? []).Select(price => price.Price).OfType<IPrice>());
        return prices.Select(price => price.MoneyType);
    }

    private static void CheckShop(DesignRules rules)
    {
        foreach (var (id, good) in rules.Data.ShopStatic.Goods)
        {
            rules.FaultIf(good.RealPrice != 0, "goods", id, "price_real", "there is no payment: the good would be given away");
        }

        foreach (var (id, group) in rules.Data.ShopStatic.GoodGroups)
        {
            rules.FaultIf(id < 2, "good_groups", id, "id", "must be 2 or more");
            rules.FaultIf(group.Slots.Values.Any(slot => slot.Goods.Count == 0), "good_groups", id, "slots", "every slot needs elements");
            rules.FaultIf(
                !group.RechargePrices.Values.Select(price => price.Numbler).Order().SequenceEqual(Enumerable.Range(1, group.RechargePrices.Count)),
                "good_groups", id, "recharge_prices", "the numbers must be 1, 2, 3 and so on");
        }
    }

    private static void CheckLastPrice(DesignRules rules, int id, string field, IReadOnlyDictionary<int, IUniversalPrice> prices) => rules.FaultIf(
        prices.Count == 0 || prices.MaxBy(price => price.Key).Value.Condition != null, "gacha", id, field, "the last price must hold always: without one nobody could draw");
}
