/*
 * Shop purchases and restocks are checked here through the balance in counter 10 and the goods
 * received in counter 11. The constructor starts a session, which fills the shop groups before a
 * test body runs, and Give then sets the balance. Send carries out a command and returns its
 * changes, while Refuse returns the reason for a rejected one. The amounts are chosen so that the
 * remaining balance reveals which prices were charged.
 */
using Logic.Tests.Rules;
using RiziVuder.Logic.State;

namespace Logic.Tests.Meta;

public class ShopTests
{
    /// <summary>
    /// Good 1 costs 30 + 40 = 70 and adds 5 + 1 = 6 to counter 11. In group 20 the slot keys are
    /// out of order, good 3 has no weight and slot 2 has no elements, which fixes the outcome of
    /// the draw.
    /// </summary>
    private const string Content = """
        scorers:{10:{id:10,domain:1},11:{id:11,domain:1},12:{id:12,domain:2}},
        money_types:{2:{scorer_id:10},3:{scorer_id:11},4:{scorer_id:12}},
        goods:{
            1:{price:[{money_type:2,value:#30},{money_type:2,value:#40}],items:[{item:Money{money_type_id:3},value:#5}],impact:ImpChangeData{parameter:11,operator:Add,value:#1}},
            2:{visibility:CondNegation{}},3:{price:[{money_type:2,value:#9999}],price_real:1,items:[{item:Money{money_type_id:3},value:#5}]},
            4:{id:4,price:[{money_type:2,value:#1}],items:[{item:Money{money_type_id:4},value:#5}]}},
        good_groups:{
            20:{period:86400,slots:{3:{elements:[{good_id:2,weight:#1}]},1:{elements:[{good_id:3,weight:#0},{good_id:1,weight:#5}]},2:{}},
                recharge_prices:[{number:1,price:{money_type:2,value:#10}},{number:2,price:{money_type:2,value:#20}},{number:3,price:{money_type:2,value:#40}}]},
            21:{slots:[{elements:[{good_id:1,weight:#1}]}],recharge_prices:[{number:1,price:{money_type:2,value:#1}}]},
            22:{slots:[{elements:[{good_id:1,weight:#1}]}]}},
        offers:{7:{good_id:1},8:{good_id:3}}
        """;

    private readonly GameHost _host = new(Script.ToJson($"{{{Content}}}"));

    public ShopTests() => _host.Game.Commands.StartSession();

    private IGoodGroupItem Group => _host.Rules.ShopAccessor.State.Groups[20];

    private long Money => _host.Rules.ScorersAccessor.State.Values[10];

    [Fact]
    public void SlotsAreDrawnInTheOrderOfTheirKeys()
    {
        // Slot 1 yields good 1, the only one with weight, and slot 3 yields good 2. Slot 2 is
        // skipped with a log line, so the list has two entries. Buy takes the position in this
        // list, not the key from the content.
        Assert.Equal([1, 2], Group.CurrentSlots!.Value.Select(slot => slot.GoodId));
        Assert.Contains("groupId = 20 slot = 2 groups = null", string.Concat(_host.Log.Lines));
    }

    [Fact]
    public void GoodCanBeBoughtOnceADay()
    {
        Give(140);
        // Position 1 holds good 2, whose visibility condition is false.
        Assert.Equal("No buy id = 20 slot id = 1. Condition visability = false", _host.Refuse(commands => commands.Buy(20, 1)));

        // The slot is marked as bought before the charges: 140 - 30 = 110, then 110 - 40 = 70. The
        // item adds 5 to counter 11 and the impact 1 more.
        Assert.Equal(
            [
                "good_groups.map.20.goodGroupItem.goodGroupSlotItem.value.goodSlotItem.buy.True", "global_scorers.map.set.10.110", "global_scorers.map.set.10.70",
                "global_scorers.map.set.11.0", "global_scorers.map.set.11.5", "global_scorers.map.set.11.6",
            ],
            _host.Send(commands => commands.Buy(20, 0)).Where(change => !change.StartsWith("log", StringComparison.Ordinal)));
        Assert.Equal("Allready buy group id = 20 slot id = 0", _host.Refuse(commands => commands.Buy(20, 0)));

        Assert.Equal("no time for refresh", _host.Refuse(commands => commands.RefreshGroup(20, force: false)));
        // After a full period the unforced refresh is allowed and free: the remaining 70 pays for
        // exactly one more purchase, and the refresh number is still 1.
        _host.Clock.Now += 86400;
        _host.Send(commands => commands.RefreshGroup(20, force: false));
        _host.Send(commands => commands.Buy(20, 0));
        Assert.Equal((0, 1), (Money, Group.RefreshNumber));
    }

    /// <summary>The second of two prices is unaffordable: the first must not be charged and the good must stay on sale.</summary>
    [Fact]
    public void UnaffordablePurchaseChangesNothing()
    {
        Give(50);

        // The first price leaves 50 - 30 = 20, too little for 40. The next two attempts, by offer
        // and by good id, report 20 again, so the balance was back at 50 each time.
        Assert.Equal("Not enough resources type = 2 to buy (20 <40)", _host.Refuse(commands => commands.Buy(20, 0)));
        Assert.Equal("Not enough resources type = 2 to buy (20 <40)", _host.Refuse(commands => commands.Buy(7)));
        Assert.Equal("Not enough resources type = 2 to buy (20 <40)", _host.Refuse(commands => commands.BuyNoGroup(1)));
        // Good 4 costs 1 and is affordable, but it pays into counter 12, which has domain 2
        // instead of 1.
        Assert.Equal("Good 4 is only available during a run", _host.Refuse(commands => commands.BuyNoGroup(4)));
    }

    [Fact]
    public void OffersCanBeBoughtRepeatedly()
    {
        // Three purchases of good 1 use up 3 * 70 = 210 and add 18. Offer 8 sells good 3, which
        // has a price_real, so its 9999 is not charged; its 5 brings counter 11 to 23.
        Give(210);

        _host.Send(commands => commands.Buy(7));
        _host.Send(commands => commands.Buy(7));
        _host.Send(commands => commands.BuyNoGroup(1));
        _host.Send(commands => commands.Buy(8));

        Assert.Equal((0, 23), (Money, _host.Rules.ScorersAccessor.State.Values[11]));
    }

    /// <summary>
    /// Forced refreshes cost 10, 20 and 40, and the last price then repeats. From 200 the fourth
    /// refresh leaves 200 - 70 - 40 = 90; from 100 just 30 is left and it is refused. The refresh
    /// number starts at 1 and stops at 3, the last step of the ladder.
    /// </summary>
    [Theory]
    [InlineData(200, 90, "")]
    [InlineData(100, 30, "Not enough resources type = 2 to buy (30 <40)")]
    public void EachRestockCostsMore(int money, int left, string refusal)
    {
        Give(money);
        for (var refresh = 0; refresh < 3; refresh++)
        {
            _host.Send(commands => commands.RefreshGroup(20, force: true));
        }

        if (refusal == "")
        {
            _host.Send(commands => commands.RefreshGroup(20, force: true));
        }
        else
        {
            Assert.Equal(refusal, _host.Refuse(commands => commands.RefreshGroup(20, force: true)));
        }

        Assert.Equal((left, 3), (Money, Group.RefreshNumber));
    }

    /// <summary>With an expiry time its goods would sell only once, and no timer would restock them.</summary>
    [Fact]
    public void GroupWithoutAPeriodNeverExpires()
    {
        // The 141 covers one forced refresh for 1 and two purchases of 70, so a balance of 0
        // proves that both went through.
        Give(141);

        _host.Send(commands => commands.RefreshGroup(21, force: true));
        _host.Send(commands => commands.Buy(21, 0));
        _host.Send(commands => commands.RefreshAllShopGroups());
        _host.Send(commands => commands.Buy(21, 0));

        Assert.Equal((0, 0L), (Money, _host.Rules.ShopAccessor.State.Groups[21].FinishTime));
    }

    [Fact]
    public void DailyResetRestocksAndResetsThePrice()
    {
        Give(100);
        _host.Send(commands => commands.RefreshGroup(20, force: true));
        _host.Send(commands => commands.Buy(20, 0));
        // The saved state is loaded into a new host with an extra group 99 that the content does
        // not know. Group 20 goes in with refresh number 2 and its first slot bought.
        var host = new GameHost(Script.ToJson($"{{{Content}}}"), _host.SavedState.Replace("\"good_groups\":{", "\"good_groups\":{\"99\":{\"refresh_number\":1},"));
        // One hour is far short of the period of 86400, so the restock below comes from the reset
        // and not from expiry.
        host.Clock.Now += 3600;

        var changes = host.Send(commands => commands.RefreshAllShopGroups());

        var groups = host.Rules.ShopAccessor.State.Groups;
        Assert.Equal((1, host.Clock.Now + 86400, false), (groups[20].RefreshNumber, groups[20].FinishTime, groups[20].CurrentSlots!.Value[0].IsBuy));
        // Group 22, with neither a period nor recharge prices, and the unknown group 99 are left
        // alone, and no counter changes because the reset is free.
        Assert.DoesNotContain(changes, change => change.Contains("map.22.") || change.Contains("map.99.") || change.Contains("scorers"));
    }

    /// <summary>
    /// Sets the balance instead of adding to it, so the argument is the exact amount a test starts
    /// with.
    /// </summary>
    private void Give(int money) => _host.Run(() => _host.Rules.ScorersAccessor.State.Values[10] = money);
}
