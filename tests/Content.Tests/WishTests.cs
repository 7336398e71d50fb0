using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Simulation;

namespace Content.Tests;

public sealed class WishTests
{
    private const int WishingLantern = 7001, Stamps = 5004, Ink = 5002;
    private const int Vetta = 1901, Kesta = 1907, Tilda = 1909;

    /// <summary>Every traveller has joined, so no prize becomes ink.</summary>
    [Fact]
    public void ManyWishesDrawEachPrizeAsOftenAsListed()
    {
        const int Wishes = 100_000;
        var game = new Player(DesignArchive.Read("en"), seed: 1).Game;
        var prizes = game.Rules.InventoryAccessor.Static.GachaItems[WishingLantern].Items.Values.OrderBy(prize => prize.Number).ToList();
        foreach (var prize in prizes.Where(prize => prize.UnitId != 0).DistinctBy(prize => prize.UnitId))
        {
            game.Logics.DropLogic.AddShardItem(prize.UnitId, 10);
        }

        game.Send(commands => commands.SetScorerValue(Stamps, Wishes + 1));
        game.Send(commands => commands.Drop(WishingLantern, GachaCountType.One));
        var draws = prizes.ToDictionary(prize => prize, _ => 0);
        for (var wish = 0; wish < Wishes; wish++)
        {
            var old = prizes.ConvertAll(Count);
            game.Send(commands => commands.Drop(WishingLantern, GachaCountType.One));
            draws[prizes.Where((prize, index) => Count(prize) == old[index] + prize.Count).Single()]++;
        }

        Assert.All(draws, prize => Assert.InRange(prize.Value * 100.0 / Wishes, prize.Key.Chance * 0.9, prize.Key.Chance * 1.1));

        long Count(IGachaItem prize) => prize switch
        {
            { UnitId: not 0 } => game.Rules.UnitsAccessor.FindUnit(prize.UnitId)!.Shards,
            { MoneyTypeId: not 0 } => game.Count(game.Rules.ScorersAccessor.Static.Moneys[prize.MoneyTypeId].ScorerId),
            _ => game.Rules.InventoryAccessor.State.Inventories.Sum(item => item.Value),
        };
    }

    [Fact]
    public void TheFirstWishBringsSomebodyNewAndNoWishAStoryTravellerEarly()
    {
        const int Wishes = 3000;
        var game = new Player(DesignArchive.Read("en"), seed: 1).Game;
        var units = game.Rules.UnitsAccessor;
        game.Send(commands => commands.SetScorerValue(Stamps, Wishes));

        game.Send(commands => commands.Drop(WishingLantern, GachaCountType.One));
        Assert.Equal([Vetta, 1902, Tilda], units.State.Units.Where(unit => unit.Stars > 0).Select(unit => unit.Id).Order());
        for (var wish = 0; wish < Wishes; wish += 10)
        {
            game.Send(commands => commands.Drop(WishingLantern, GachaCountType.Ten));
        }

        Assert.Equal([Vetta, 1902, Kesta, Tilda], units.State.Units.Where(unit => unit.Stars > 0).Select(unit => unit.Id).Order());
        // The five story travellers' shards have become ink: more than the ink prize alone could give.
        Assert.True(game.Count(Ink) > Wishes * 2);
    }
}
