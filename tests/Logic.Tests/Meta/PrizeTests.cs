/*
 * Checks gacha draws and timed chests by sending player commands and reading the resulting state.
 * Scorer 10 is the money, while scorers 11 and 12 count how often particular impacts ran. For a
 * draw, the price is chosen and checked, prizes are granted, and payment follows. A chest with a
 * duration has to be started and finished before it can be opened, and one such chest can be in
 * progress at a time.
 */
using Logic.Tests.Rules;
using RiziVuder.Data;

namespace Logic.Tests.Meta;

public class PrizeTests
{
    /// <summary>
    /// In gacha 1 the first single-draw price is unavailable, so price 5 applies, and its own
    /// impact raises scorer 12. The saved gacha times lie one second before, at and one second
    /// after the host's clock.
    /// </summary>
    private readonly GameHost _host = new(
        Script.ToJson("""
            {scorers:{10:{id:10,domain:1},11:{id:11,domain:1},12:{id:12,domain:1}},money_types:{2:{scorer_id:10}},
            units:{5:{rarities:[{stars:1,shards:10}]}},
            gacha:{
                1:{impact:ImpContainer{block:[ImpChangeData{parameter:11,operator:Add,value:#1},ImpUnitShard{unit_id:5,shards:#2}]},
                    prices1:{2:{availability:CondNegation{}},5:{price:[{money_type:2,value:#10}],impact:ImpChangeData{parameter:12,operator:Add,value:#1}}},
                    prices10:[{price:[{money_type:2,value:#100}]}]},
                2:{impact:ImpChangeData{parameter:11,operator:Add,value:#1},prices1:[{availability:CondNegation{}}]}},
            items:{
                30:{type:Chest,duration:#600,impact_activate:ImpChangeData{parameter:11,operator:Add,value:#1},impact_unit:ImpChangeData{parameter:12,operator:Add,value:#5}},
                31:{type:Chest}}}
            """),
        "{\"gacha\": {\"1\": 1699999999, \"2\": 1700000000, \"3\": 1700000001}}");

    private (long, long) Counters => (Read(11), Read(12));

    [Fact]
    public void TenDrawsAreChargedOnce()
    {
        Give(150);

        _host.Send(commands => commands.Drop(1, GachaCountType.Ten));
        var changes = _host.Send(commands => commands.Drop(1, GachaCountType.One));

        // 150 - 100 - 10 leaves 40. The gacha's impact ran 10 + 1 times, the single-draw price's
        // impact once.
        Assert.Equal((40, (11L, 1L)), (Read(10), Counters));
        // 11 draws of 2 shards make 22; the first star takes 10 and leaves 12.
        Assert.Equal((1, 12), (_host.Rules.UnitsAccessor.GetUnit(5).Data.Stars, _host.Rules.UnitsAccessor.GetUnit(5).Data.Shards));
        Assert.EndsWith("gacha_id:1,num:1,template_id:224", changes[^1]);
    }

    /// <summary>Prizes are granted before payment, so a player who can't pay must be refused first.</summary>
    [Fact]
    public void UnaffordableDrawGrantsNothing()
    {
        Give(50);
        _host.Send(commands => commands.SetSettingsMusicOff(true));
        // The same harmless command runs before and after the refusals, so any difference between
        // the two saves comes from a refused draw.
        var saved = _host.SavedState;

        Assert.Equal("Not enough resources type = 2 to buy (50 <100)", _host.Refuse(commands => commands.Drop(1, GachaCountType.Ten)));
        Assert.Contains("no price", _host.Refuse(commands => commands.Drop(2, GachaCountType.One)));

        _host.Send(commands => commands.SetSettingsMusicOff(true));
        ((RiziVuder.Logic.InternalContext)_host.Game).Save();
        Assert.Equal(saved, _host.SavedState);
    }

    [Fact]
    public void ExpiredGachaTimesAreRemoved()
    {
        // A time equal to the clock is kept, so an entry expires one second later.
        Assert.Equal(["gacha.map.remove.1"], _host.Send(commands => commands.UpdateGacha()));
    }

    [Fact]
    public void ChestsOpenOneAtATime()
    {
        // Item 30 fills chests 0 and 1, which need hacking; item 31 has no duration, so chest 2
        // can be opened at once.
        _host.Run(() => _host.Logics.DropLogic.AddInventoryItem(30, 2));
        _host.Run(() => _host.Logics.DropLogic.AddInventoryItem(31, 1));

        Assert.Equal("no open hack chest id = 0 need hack = True", _host.Refuse(commands => commands.OpenChest(0)));
        Assert.Equal("no finish hack chest _inventory.State.ChestProgress == null", _host.Refuse(commands => commands.FinishHackChest()));
        Assert.Equal("no finish hack chest id = 2 time = 0 needhack = False", _host.Refuse(commands => commands.StartHackChest(2)));
        _host.Send(commands => commands.StartHackChest(0));
        Assert.Equal(
            "no start hack chest id = _inventory.State.ChestProgress no null. id = 0 finishTime = 1700000600",
            _host.Refuse(commands => commands.StartHackChest(1)));
        // A chest that needs no hacking opens even while chest 0 is in progress.
        _host.Send(commands => commands.OpenChest(2));

        _host.Send(commands => commands.FinishHackChest());

        // If restarted, this chest could never finish, and no other could start.
        Assert.Equal("no finish hack chest id = 0 time = 600 needhack = False", _host.Refuse(commands => commands.StartHackChest(0)));
        _host.Send(commands => commands.StartHackChest(1));
        // The reward is written before the stored count and the chest record are reduced.
        Assert.Equal(
            ["global_scorers.map.set.12.0", "global_scorers.map.set.12.5", "log.map.set.5.action:2,item_id:30,template_id:278", "storage.map.set.30.1", "chests.map.remove.0"],
            _host.Send(commands => commands.OpenChest(0)));
        // Scorer 11 counts the two chests started, and scorer 12 holds the 5 from the one opened.
        Assert.Equal((2L, 5L), Counters);
    }

    private void Give(int money) => _host.Run(() => _host.Rules.ScorersAccessor.State.Values[10] = money);

    private long Read(int scorer) => _host.Logics.ScorersLogic.GetScorer(scorer, 0);
}
