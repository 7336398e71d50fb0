/*
 * Checks how prices are charged and where scorers, the counters behind currencies, are stored. A
 * price names a money type, the money type names a scorer, and the scorer's domain selects the map
 * that holds the balance. The tests set a balance with Give, charge one of the numbered prices
 * with Spend, and compare the reported changes or the remaining values.
 */
using RiziVuder.Logic.Static;

namespace Logic.Tests.Meta;

public class MoneyTests
{
    /// <summary>
    /// Money types 2, 3 and 4 share scorer 10, so they draw on one balance. Type 2 also feeds
    /// scorer 15, and type 4 has an advert id.
    /// </summary>
    private readonly GameHost _host = new("""
        {
          "scorers": {
            "1": {"id": 1, "label": "stamina", "domain": 2, "temporary": true}, "10": {"id": 10, "domain": 1}, "11": {"id": 11, "domain": 1, "temporary": true},
            "12": {"id": 12, "domain": 1, "temporary": true}, "13": {"id": 13, "domain": 3, "temporary": true}, "14": {"id": 14}, "15": {"id": 15, "domain": 1}
          },
          "money_types": {
            "2": {"id": 2, "scorer_id": 10, "achiev_scorer_id": 15}, "3": {"id": 3, "scorer_id": 10}, "4": {"id": 4, "scorer_id": 10, "advert_id": "video"},
            "5": {"id": 5, "scorer_id": 1}
          },
          "goods": {"1": {"price": {
            "1": {"money_type": 2, "value": {"template_id": 70, "value": 2.9}}, "2": {"money_type": 2, "value": {"template_id": 70, "value": -1.5}},
            "3": {"money_type": 2, "value": {"template_id": 70, "value": 0}}, "4": {"money_type": 4, "value": {"template_id": 70, "value": 500}},
            "5": {"money_type": 3, "value": {"template_id": 70, "value": 60}}
          }}},
          "stages": {"7": {"id": 7}}
        }
        """);

    [Theory]
    [InlineData(1, "root.log.map.set.0.operator:2,money_type_id:2,value:-2,template_id:228 root.global_scorers.map.set.10.98")]
    [InlineData(2, "root.log.map.set.0.operator:2,money_type_id:2,value:1,template_id:228 root.global_scorers.map.set.10.101")]
    [InlineData(4, "")]
    public void APriceIsLoggedAndThenCharged(int price, string expected)
    {
        // Amounts are cut toward zero: 2.9 charges 2 and leaves 98, while -1.5 gives back 1 and
        // makes 101. Price 4 asks for 500 but writes nothing, as its money type has an advert id.
        Give(100);

        Assert.Equal(expected, string.Join(' ', Spend(price)).Replace("time:1700000000|params:", ""));
    }

    [Fact]
    public void ZeroPriceStillCreatesTheBalance()
    {
        Assert.Equal(2, Spend(3).Length);
        Assert.Equal(0, Assert.Single(_host.Rules.ScorersAccessor.State.Values).Value);
    }

    /// <summary>Two currencies may share a scorer: each price is affordable alone, but not both together.</summary>
    [Fact]
    public void AListOfPricesIsCheckedBeforeAnythingIsWritten()
    {
        Give(100);
        var scorers = _host.Rules.ScorersAccessor;

        // 60 + 2 fits into 100, and the advert price of 500 isn't counted.
        scorers.CheckPrices([Price(5), Price(1), Price(4)], _host.Rules.FormulaController);
        // The first two prices leave 100 - 60 - 2 = 38, too little for another 60, though that
        // price alone would fit.
        var failure = Assert.Throws<InvalidOperationException>(() => _host.Run(() => scorers.CheckPrices([Price(5), Price(1), Price(5)], _host.Rules.FormulaController)));

        Assert.EndsWith("Not enough resources type = 3 to buy (38 <60)", failure.Message);
        // Writes left behind by a failed action would show up in the next one, so an empty action
        // proves there were none.
        Assert.Empty(_host.Run(() => { }));
    }

    [Fact]
    public void EachScorerIsStoredInItsDomain()
    {
        var logic = _host.Logics.ScorersLogic;
        var explorer = _host.Rules.ExplorerAccessor;
        _host.Run(() => explorer.State.StageId = -1);

        // With no stage open, a stage scorer has no map and reads as 0. Scorer 14 has no domain:
        // it also reads as 0, but asking for its map throws.
        Assert.Null(logic.GetScrorerMap(1, 0));
        Assert.Equal(0, logic.GetScorer(1, 0));
        Assert.Equal(0, logic.GetScorer(14, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => logic.GetScrorerMap(14, 0));
        _host.Run(() =>
        {
            explorer.SetCurrentStage(7);
            logic.GetScrorerMap(1, 0)![1] = 5;
            logic.GetScrorerMap(13, 0)![13] = 6;
        });

        Assert.Equal((5, 5, 6), (logic.GetScorer(1, 0), explorer.GetStage(7).Values[1], _host.Rules.ScorersAccessor.State.BattleValues[13]));
        // Temporary scorers of the stage and global domains are reported as removed, even 11 and
        // 12, which were not written here. Scorer 13 is kept in BattleValues and causes no entry.
        Assert.Equal(
            ["root.stages.map.7.stageData.scorers.map.remove.1", "root.global_scorers.map.remove.11", "root.global_scorers.map.remove.12"],
            _host.Run(logic.ClearTemporaryScorers));
    }

    [Fact]
    public void LifetimeTotalIsStoredWithTheCurrency()
    {
        Give(10);

        _host.Run(() => _host.Logics.DropLogic.AddMoneyItem(2, 50));
        Spend(5);

        // 10 + 50 - 60 leaves 0 to spend, while the lifetime total stays at 50: it counts neither
        // the direct write in Give nor the spending.
        Assert.Equal((0, 50), (_host.Logics.ScorersLogic.GetScorer(10, 0), _host.Logics.ScorersLogic.GetScorer(15, 0)));
    }

    private void Give(int money) => _host.Run(() => _host.Rules.ScorersAccessor.State.Values[10] = money);

    private string[] Spend(int price) => _host.Run(() => _host.Rules.ScorersAccessor.Spend(Price(price), _host.Rules.FormulaController));

    private IPrice Price(int number) => _host.Game.Static.ShopStatic.Goods[1].Price[number];
}
