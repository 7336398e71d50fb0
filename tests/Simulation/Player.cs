using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Simulation.Fighters;

namespace Simulation;

/// <summary>
/// Simulates a player with three sessions a day, who plays new stages first, then known ones, and spends the rewards on the team.
/// All choices follow from the design data; no record id is hard-coded.
/// </summary>
public sealed class Player
{
    private const int MostWalksAtOnce = 4;
    private const int MostDrawsAtOnce = 20;

    // Measured with the real client at normal speed, with time to read and to think: the ways and talks of a run with the visit to the hall
    // after it, and each turn of a battle.
    private const double RunMinutes = 6;
    private const double TurnMinutes = 0.06;

    private static readonly AbilityType[] BoughtAbilities = [AbilityType.BaseAttack, AbilityType.UpgradeAttack, AbilityType.Ultimate];

    private readonly ContentGame _game;
    private readonly IFighter _fighter;
    private readonly double _minutesPerDay;
    private readonly Dictionary<int, int> _losses = [];
    private readonly Dictionary<int, int> _worstLosses = [];
    private double _minutesLeft;

    /// <param name="fighter">An <see cref="EagerFighter"/> by default.</param>
    /// <param name="minutesPerDay">The player sets out on no further run when they are over.</param>
    public Player(byte[] content, int seed, IFighter? fighter = null, double minutesPerDay = double.PositiveInfinity)
    {
        _game = new(content, seed);
        _fighter = fighter ?? new EagerFighter();
        _minutesPerDay = _minutesLeft = minutesPerDay;
        _game.Send(commands => commands.ClearOldSession());
        _game.Send(commands => commands.StartSession());
        _game.Send(commands => commands.PlayerLevelUp());
    }

    /// <summary>Raised with the stage's id before each run that isn't a quick one.</summary>
    public event Action<int>? SettingOut;

    public ContentGame Game => _game;

    public int Walks { get; private set; }

    public int LostWalks { get; private set; }

    /// <summary>The most runs that were lost in a row on each stage.</summary>
    public IReadOnlyDictionary<int, int> WorstLosses => _worstLosses;

    /// <summary>The stages that can be played, in the order of the story.</summary>
    public IEnumerable<IStage> Stages => Explorer.Stages.Values.Where(stage => !stage.ComingSoon && Explorer.State.Stages.ContainsKey(stage.Id)).OrderBy(stage => stage.PlotChapter);

    public bool HasWonTemples => Explorer.Stages.Values
        .Where(stage => !stage.ComingSoon && Explorer.Zones[stage.ZoneId].OrvanId == HardCodeIds.TutorialZone)
        .All(stage => _game.Count("goal", stage.Id) > 0);

    /// <summary>Stages with all stars that can be repeated today.</summary>
    private IEnumerable<IStage> KnownStages => Stages.Where(stage => CountStars(stage.Id) == 3 && stage.Repeatable && Explorer.GetStage(stage.Id).DailyNumber > 0);

    /// <summary>The sum of all upgrades.</summary>
    public int Growth => Units.State.Units.Sum(unit =>
        unit.Level + unit.Stars + unit.EquipmentStars + unit.Abilities.Sum(ability => ability.Value) + unit.PerkStars.Sum(perk => perk.Value));

    private ExplorerAccessor Explorer => _game.Rules.ExplorerAccessor;

    private UnitsAccessor Units => _game.Rules.UnitsAccessor;

    private InventoryAccessor Inventory => _game.Rules.InventoryAccessor;

    /// <summary>How long a person needs for a run, with the visit to the hall after it.</summary>
    /// <param name="turns">All turns of its battles, of units and foes.</param>
    public static double EstimateMinutes(int turns) => RunMinutes + (TurnMinutes * turns);

    public int CountStars(int stageId) => HardCodeIds.ScorerStars.Skip(1).Count(label => _game.Count(label, stageId) > 0);

    public void PlayDay()
    {
        _game.Send(commands => commands.ClearOldSession());
        _game.Send(commands => commands.StartSession());
        _game.Send(commands => commands.RefreshAllDaily());
        _game.Send(commands => commands.RefreshAllShopGroups());
        _minutesLeft = _minutesPerDay;
        for (var visit = 0; visit < 3; visit++)
        {
            // Treat the log so far as sent to the server.
            LogicLog.IsClear = true;
            Visit();
            _game.Clock.Now += 8 * 3600;
        }
    }

    /// <summary>Measures the player's progress.</summary>
    public IEnumerable<(string What, long Amount)> Measure()
    {
        yield return ("level", _game.Rules.PlayerAccessor.State.Level);
        yield return ("stages", Stages.Count(stage => _game.Count("goal", stage.Id) > 0));
        yield return ("stars", Stages.Sum(stage => CountStars(stage.Id)));
        yield return ("walks", Walks);
        yield return ("lost", LostWalks);
        var moneys = _game.Rules.ScorersAccessor.Static.Moneys;
        foreach (var money in moneys.Values.Where(money => _game.Rules.ScorersAccessor.State.Values.ContainsKey(money.ScorerId)))
        {
            yield return (money.IconId!, _game.Count(money.ScorerId));
        }

        var lacking = ListAbilityPrices().Where(price => !_game.CanPay([price])).ToLookup(price => price.MoneyType);
        foreach (var price in Units.GetAbilityPrices(countLevel: 1, AbilityType.BaseAttack))
        {
            yield return ($"ability steps that lack {moneys[price.MoneyType].IconId}", lacking[price.MoneyType].Count());
        }

        var owned = Units.State.Units.Where(unit => unit.Level > 0).ToList();
        yield return ("travellers", owned.Count);
        yield return ("their levels", owned.Sum(unit => unit.Level));
        yield return ("stars of theirs", owned.Sum(unit => unit.Stars));
        yield return ("equipment", owned.Sum(unit => unit.EquipmentStars));
        yield return ("abilities", owned.Sum(unit => unit.Abilities.Sum(ability => ability.Value)));
        yield return ("perks", owned.Sum(unit => unit.PerkStars.Sum(perk => perk.Value)));
    }

    /// <summary>Formats the progress for a failed test's message.</summary>
    public string Report() => string.Join(", ", Measure().Select(part => $"{part.What} {part.Amount}"));

    /// <summary>Lists the prices of all ability steps that the travellers' levels allow.</summary>
    private IEnumerable<IPrice> ListAbilityPrices() =>
        from unit in Units.State.Units
        from kind in BoughtAbilities
        where unit.Level > 0 && unit.Abilities[kind] < unit.Level
        from price in Units.GetAbilityPrices(unit.Abilities[kind], kind)
        select price;

    private void Visit()
    {
        _game.Send(commands => commands.ActivationTicker(0));
        _game.Send(commands => commands.UpdateGacha());
        foreach (var (groupId, group) in _game.Rules.ShopAccessor.State.Groups)
        {
            if (group.FinishTime != 0 && group.FinishTime <= _game.Clock.Now)
            {
                _game.Send(commands => commands.RefreshGroup(groupId, force: false));
            }
        }

        for (var walk = 0; walk < MostWalksAtOnce && _minutesLeft > 0 && FindStage() is { } stage; walk++)
        {
            var isWon = Walk(stage.Id);
            Spend();
            if (!isWon)
            {
                break;
            }
        }

        // With no new stage left, still play one run: the daily tasks require it.
        if (_minutesLeft > 0 && FindStage() == null && KnownStages.LastOrDefault() is { } favourite)
        {
            Walk(favourite.Id);
            Spend();
        }

        foreach (var stage in KnownStages.ToList())
        {
            _game.Send(commands => commands.StageAutowin(stage.Id, Explorer.GetStage(stage.Id).DailyNumber));
            _game.Send(commands => commands.PlayerLevelUp());
        }

        Spend();
    }

    /// <summary>Alternates between direct runs and full explorations until all stars are earned.</summary>
    public bool Walk(int stageId)
    {
        FillReserve();
        SettingOut?.Invoke(stageId);
        var isCurious = Walks++ % 2 == 0;
        var walk = new Walk(_game, stageId, isCurious, _fighter);
        var isWon = walk.Play();
        _minutesLeft -= EstimateMinutes(walk.Fights.Sum(fight => fight.Turns));
        LostWalks += isWon ? 0 : 1;
        _losses[stageId] = isWon ? 0 : _losses.GetValueOrDefault(stageId) + 1;
        _worstLosses[stageId] = Math.Max(_worstLosses.GetValueOrDefault(stageId), _losses[stageId]);
        _game.Send(commands => commands.PlayerLevelUp());
        return isWon;
    }

    private void FillReserve()
    {
        var waiting = Units.State.Units.Where(unit => unit.Level > 0 && Units.State.LastTeam.All(member => member.Key != unit.Id || member.Value < 0));
        foreach (var (index, unit) in waiting.Take(HardCodeIds.TeamSlots).ToList().Index())
        {
            _game.Send(commands => commands.SetUnitExplorer(unit.Id, -1 - index));
        }
    }

    public IStage? FindStage() => Stages.FirstOrDefault(stage =>
        Explorer.GetStage(stage.Id) is { IsUnlock: true, DailyNumber: > 0 } && (_game.Count("goal", stage.Id) == 0 || (stage.Repeatable && CountStars(stage.Id) < 3)));

    public void Spend()
    {
        ClaimTasks();
        OpenChests();
        DrawPrizes();
        foreach (var unitId in Units.ExplorerUnits.Concat(Units.State.Units.Where(unit => unit.Level > 0).Select(unit => unit.Id)).Distinct().ToList())
        {
            Improve(unitId);
        }

        Shop();
    }

    private void ClaimTasks()
    {
        foreach (var (taskId, task) in _game.Rules.TaskAccessor.Static.Tasks)
        {
            if (_game.Rules.TaskAccessor.State.Tasks[taskId] is { Complete: false } && _game.Holds(task.Avaibility) && _game.Count(task.ScorerId) >= _game.Calculate(task.Value))
            {
                _game.Send(commands => commands.CompleteTask(taskId));
                _game.Send(commands => commands.PlayerLevelUp());
            }
        }
    }

    private void OpenChests()
    {
        if (Inventory.State.ChestProgress is { } progress && progress.FinishTime <= _game.Clock.Now)
        {
            _game.Send(commands => commands.FinishHackChest());
        }

        foreach (var (id, chest) in Inventory.State.Chests.ToList())
        {
            if (!chest.NeedHack)
            {
                _game.Send(commands => commands.OpenChest(id));
            }
            else if (Inventory.State.ChestProgress == null)
            {
                _game.Send(commands => commands.StartHackChest(id));
            }
        }

        _game.Send(commands => commands.UpdateDropItems());
    }

    private void DrawPrizes()
    {
        foreach (var (gachaId, gacha) in Inventory.Static.GachaItems)
        {
            for (var draw = 0; draw < MostDrawsAtOnce && IsWorthADraw(gachaId, gacha); draw++)
            {
                _game.Send(commands => commands.Drop(gachaId, GachaCountType.One));
            }
        }
    }

    private bool IsWorthADraw(int gachaId, IGacha gacha) => _game.Holds(gacha.Visibility)
        && Inventory.GetGacha(gachaId, GachaCountType.One, _game.Rules.ConditionController).Price is { } price
        && IsCheap(price.Prices.Values);

    private void Improve(int unitId)
    {
        var (data, unit) = Units.GetUnit(unitId);
        if (unit.Rarities.Count > data.Stars && Units.GetNextRarity(unitId, data.Stars) is { } star && data.Shards >= star.Shards)
        {
            _game.Send(commands => commands.UnitUpgrateRarity(unitId));
        }

        while (data.Level < _game.Rules.PlayerAccessor.State.Level && _game.CanPay(Units.GetLevel(data.Level + 1)!.Prices.Values))
        {
            _game.Send(commands => commands.UnitUpgrateLevel(unitId));
        }

        Equip(unitId, data, unit);
        foreach (var kind in BoughtAbilities)
        {
            if (data.Abilities[kind] < data.Level && _game.CanPay(Units.GetAbilityPrices(data.Abilities[kind], kind)))
            {
                _game.Send(commands => commands.UnitUpgrateAbility(unitId, kind));
            }
        }

        foreach (var (perkId, stars) in data.PerkStars.ToList())
        {
            var steps = Units.Static.Perks[perkId].Rarities.Values;
            if (steps.FirstOrDefault(step => step.Stars == stars) is { } step && steps.Any(next => next.Stars > stars)
                && data.Stars >= step.UpgradeRestriction && _game.CanPay(step.Prices.Values))
            {
                _game.Send(commands => commands.PerkUpgrateRarity(unitId, perkId));
            }
        }
    }

    private void Equip(int unitId, IUnitData data, IUnit unit)
    {
        foreach (var piece in unit.Equipment.Values.Where(piece => piece.Stars == data.EquipmentStars && !data.Equipment.ContainsKey(piece.Slot)).ToList())
        {
            if (Inventory.HasItem(piece.ItemId))
            {
                _game.Send(commands => commands.SetUnitEquipment(unitId, piece.Slot));
            }
        }

        if (Units.IsFullEquipment(unitId) && unit.EquipmentRarities.TryGetValue(data.EquipmentStars - 1, out var step) && _game.CanPay(step.Prices.Values))
        {
            _game.Send(commands => commands.UpgradeUnitEquipment(unitId));
        }
    }

    /// <summary>Buys every wanted good that is cheap.</summary>
    private void Shop()
    {
        var shop = _game.Rules.ShopAccessor;
        foreach (var (groupId, group) in shop.State.Groups)
        {
            for (var slot = 0; slot < group.CurrentSlots!.Value.Length; slot++)
            {
                var good = shop.GetGood(group.CurrentSlots.Value[slot].GoodId);
                if (!group.CurrentSlots.Value[slot].IsBuy && _game.Holds(good.Visibility) && IsWanted(good) && IsCheap(good.Price.Values))
                {
                    _game.Send(commands => commands.Buy(groupId, slot));
                }
            }
        }
    }

    /// <summary>Skips currencies that the player already has plenty of.</summary>
    private bool IsWanted(IGood good) => good.Items.Values.Any(item =>
        item.Item!.Type != DropType.Money || _game.Count(_game.Rules.ScorersAccessor.Static.Moneys[item.Item.MoneyId].ScorerId) < 2 * _game.Calculate(item.Value));

    /// <summary>
    /// A currency used for unit upgrades must cover the price ten times, or the next upgrade would never be affordable; other currencies
    /// may be spent completely.
    /// </summary>
    private bool IsCheap(IEnumerable<IPrice> prices) =>
        _game.CanPay(prices) && (!prices.Any(IsForUnits) || _game.CanPay(Enumerable.Repeat(prices, 10).SelectMany(price => price)));

    private bool IsForUnits(IPrice price) => Units.Static.UnitLevels.Values.SelectMany(level => level.Prices.Values)
        .Concat(Units.Static.AbilityLevels.Values.SelectMany(level => level.BaseAttackPrice.Values))
        .Any(other => other.MoneyType == price.MoneyType);
}
