using RiziVuder.Data;
using Simulation;

namespace Content.Tests;

public sealed class WishTests
{
    private const int WishingLantern = 7001, Stamps = 5004, Ink = 5002;
    private const int Vetta = 1901, Kesta = 1907, Tilda = 1909;

    [Fact]
    public void WishesKeepTheListedChancesAndBringNoStoryTravellerEarly()
    {
        const int Wishes = 3000;
        var game = new Player(DesignArchive.Read("en"), seed: 1).Game;
        var units = game.Rules.UnitsAccessor;
        game.Send(commands => commands.SetScorerValue(Stamps, Wishes));

        game.Send(commands => commands.Drop(WishingLantern, GachaCountType.One));
        Assert.Equal(10, units.State.Units.Where(unit => unit.Stars > 0).Sum(unit => unit.Shards));
        for (var wish = 0; wish < Wishes; wish += 10)
        {
            game.Send(commands => commands.Drop(WishingLantern, GachaCountType.Ten));
        }

        var listed = game.Rules.InventoryAccessor.Static.GachaItems[WishingLantern].Items.Values;
        var expected = Wishes * listed.Where(prize => prize.UnitId == Vetta).Sum(prize => prize.Count * prize.Chance) / 100.0;
        Assert.InRange(units.FindUnit(Vetta)!.Shards, expected * 0.75, expected * 1.25);
        Assert.Equal([Vetta, 1902, Kesta, Tilda], units.State.Units.Where(unit => unit.Stars > 0).Select(unit => unit.Id).Order());
        // The five story travellers' shards have become ink: more than the ink prize alone could give.
        Assert.True(game.Count(Ink) > Wishes * 2);
    }
}
