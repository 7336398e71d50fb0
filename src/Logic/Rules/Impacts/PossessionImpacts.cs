/*
 * Registers the impacts that change what the player owns or what the current run holds. Each
 * executor calculates its amount with the formula controller, applies it to the state that owns
 * the value, and in most cases logs it. Currencies, counters and run items share Operate, which
 * either sets or adds. Currencies are stored as counters too, so ChangeMoney and ChangeScorer can
 * both reach the same balance, and both keep its lifetime total up to date. Mana and stamina
 * change only during a run.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Impacts;

/// <summary>Impacts on the player's possessions: currencies, counters, items, experience, and the run's mana and stamina.</summary>
internal sealed class PossessionImpacts(
    ImpactController impacts,
    FormulaController formulas,
    ScorersAccessor scorers,
    ScorersLogic scorersLogic,
    DropLogic drops,
    InventoryAccessor inventory,
    ExplorerAccessor explorer,
    PlayerAccessor player,
    SettingsAccessor settings)
{
    public void Register()
    {
        impacts.RegisterImpact<IImpactChangeMoney>(ImpactType.ImpChangeMoney, ChangeMoney);
        impacts.RegisterImpact<IImpactChangeScorer>(ImpactType.ImpChangeData, ChangeScorer);
        impacts.RegisterImpact<IImpactChangeInventory>(ImpactType.ImpChangeItem, ChangeItem);
        impacts.RegisterImpact<IImpactPlayerExp>(ImpactType.ImpPlayerExp, (impact, target) =>
            player.UpgradeLevel(formulas.CalculateWhole(impact.Value, target)));

        impacts.RegisterImpact<IImpactChangeMana>(ImpactType.ImpChangeMana, ChangeMana);
        impacts.RegisterImpact<IImpactChangeStamina>(ImpactType.ImpChangeStamina, ChangeStamina);
        // The result replaces the stored number for this buff and is not added to it.
        impacts.RegisterImpact<IImpactBuff>(ImpactType.ImpBuff, (impact, target) =>
            explorer.State.PlayerBuffs[impact.BuffId] = formulas.CalculateWhole(impact.Value, target));
    }

    private void ChangeMoney(IImpactChangeMoney impact, ImpactContext? target)
    {
        var value = formulas.CalculateWhole(impact.Value, target);
        var money = scorers.Static.Moneys[impact.MoneyTypeId];
        var values = scorers.State.Values;
        // A missing balance reads as 0. Adding 50 to 100 stores 150 and raises the lifetime total
        // by 50; setting 100 to 30 leaves the total alone.
        values.TryGetValue(money.ScorerId, out var old);
        var amount = Operate(impact.Operator, old, value);
        values[money.ScorerId] = amount;

        // The lifetime total is counted separately; spending does not reduce it.
        if (amount > old && money.AchievScorerId != 0)
        {
            values[money.AchievScorerId] = values.GetOrCreate(money.AchievScorerId) + amount - old;
        }

        // A balance of 0 or less is removed instead of stored, so debts are not kept and the next
        // change starts from 0. This comes after the lifetime total, which needs the new amount.
        if (amount <= 0)
        {
            values.Remove(money.ScorerId);
        }

        // The log gets the operator and its operand, not the resulting balance.
        LogicLog.ChangeMoneyType(impact.MoneyTypeId, impact.Operator, value);
    }

    private void ChangeScorer(IImpactChangeScorer impact, ImpactContext? target)
    {
        // The cast drops the fraction, so 2.9 counts as 2.
        var value = (long)formulas.Calculate(impact.Value, FormulaContext.Create(target));
        if (scorersLogic.GetScrorerMap(impact.Id, impact.StageId) is not { } values)
        {
            return;
        }

        var old = values[impact.Id];
        var amount = Operate(impact.Operator, old, value);
        values[impact.Id] = amount;
        // The pattern matches only if FindMoney returns a value, so counters that are not a
        // currency's balance skip this block. Decreases skip it too, so a currency spent this way
        // is not logged as money.
        if (amount > old && FindMoney(impact.Id) is var (moneyId, money))
        {
            if (money.AchievScorerId != 0 && scorersLogic.GetScrorerMap(money.AchievScorerId, 0) is { } gains)
            {
                gains[money.AchievScorerId] += amount - old;
            }

            LogicLog.ChangeMoneyType(moneyId, impact.Operator, (int)value);
        }

        if (scorersLogic.HasLog(impact.Id))
        {
            // An explicit stage wins; otherwise the log names the current stage during a run and 0
            // outside one.
            var stage = impact.StageId != 0 ? impact.StageId : explorer.State.IsRun ? explorer.CurrentStage : 0;
            LogicLog.ChangeScorer(impact.Id, impact.Operator, value, stage);
        }
    }

    private void ChangeItem(IImpactChangeInventory impact, ImpactContext? target)
    {
        var value = formulas.CalculateWhole(impact.Value, target);
        var itemId = impact.InventoryId;
        if (impact.IsExplorer)
        {
            var items = explorer.State.Inventory;
            var count = (int)Operate(impact.Operator, items.GetOrCreate(itemId), value);
            items[itemId] = count;
            // Run items with a count below 1 are removed, so the run's inventory holds no empty or
            // negative entries.
            if (count < 1)
            {
                items.Remove(itemId);
            }
        }
        else
        {
            inventory.State.Inventories.TryGetValue(itemId, out var old);
            // The drop logic expects a difference, so Set is converted: with 3 items held, setting
            // 10 adds 7 and setting 1 adds -2. An item that isn't held counts as 0.
            drops.AddInventoryItem(itemId, impact.Operator == OperationType.Set ? value - old : value);
        }

        // The player's own items are logged twice, here and where they are added.
        LogicLog.ChangeItemValue(itemId, value);
    }

    private void ChangeMana(IImpactChangeMana impact, ImpactContext? target)
    {
        var manaId = scorers.ManaId;
        var value = formulas.CalculateWhole(impact.Value, target);
        if (!explorer.State.IsRun)
        {
            Logger.Error("Attempting to record mana for stage outside of explorer", this);
            return;
        }

        var values = explorer.GetStage(explorer.CurrentStage).Values;
        values.TryGetValue(manaId, out var mana);
        // Normally the result is kept between 0 and the maximum: 8 + 5 with a maximum of 10 gives
        // 10. Oversize turns off both limits and gives 13, and a later normal change brings the
        // mana back into the range.
        values[manaId] = impact.Oversize ? mana + value : Math.Clamp(mana + value, 0, settings.Settings.PlayerSettings!.ManaMax);
    }

    private void ChangeStamina(IImpactChangeStamina impact, ImpactContext? target)
    {
        if (!explorer.State.IsRun)
        {
            Logger.Error("Explore not running", this);
            return;
        }

        // The sign is reversed because the explorer offers spending: an impact of 5 spends -5 and
        // so restores stamina, while -5 spends 5.
        explorer.SpendScorer(scorers.StaminaId, -formulas.CalculateWhole(impact.Value, target));
    }

    /// <summary>
    /// Finds the currency whose balance is kept in this counter by going through the list; null
    /// means that the counter is not a balance.
    /// </summary>
    private (int Id, IMoney Money)? FindMoney(int scorerId)
    {
        foreach (var (id, money) in scorers.Static.Moneys)
        {
            if (money.ScorerId == scorerId)
            {
                return (id, money);
            }
        }

        return null;
    }

    /// <summary>
    /// Callers store the result only after this returns, so an unsupported operator throws before
    /// the value is changed.
    /// </summary>
    private static long Operate(OperationType operation, long old, long value) => operation switch
    {
        OperationType.Set => value,
        OperationType.Add => old + value,
        _ => throw new ArgumentOutOfRangeException(nameof(operation), operation, null),
    };
}
