using Client.Framework.Resources;
using Client.Models;
using Engine.Canvas;
using Harness;
using RiziVuder.Data;
using Systems.Common;
using Systems.Contracts;

namespace Client.Tests.Models;

public sealed class ViewDataTests
{
    private const int Vetta = 1901, Unknown = 99999, CoinsScorer = 5001;

    [Theory]
    [InlineData(999, "999", "999")]
    [InlineData(-12345, "-12345", "-12345")]
    [InlineData(1234, "1 234", "1 234")]
    [InlineData(99999, "99 999", "99 999")]
    [InlineData(100000, "100K", "100")]
    [InlineData(12345678, "12 345K", "12 345")]
    [InlineData(100000000, "100M", "100")]
    [InlineData(int.MaxValue, "2 147M", "2 147")]
    public void NumbersAreGroupedAndShortened(int value, string withSuffix, string without) =>
        Assert.Equal((withSuffix, without), (value.ToUIString(postfix: true), value.ToUIString(postfix: false)));

    [Fact]
    public void MissingRecordsAreReportedAndReplaced()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner));
        var handler = game.Services.Resolve<ViewDataHandler>();
        var reports = new Reports();
        ErrorHandler.Init(reports);

        Assert.Null(handler.GetText("nothing"));
        Assert.Equal(0, handler.GetMoney(Unknown).ScorerId);
        Assert.Equal("Error description", handler.GetHelpData(Unknown, HelpObjectType.Building));
        Assert.Equal(0, handler.Calculator.CalculateParam(Vetta, "speed"));
        Assert.False(handler.GetZoneId(Unknown).Portal);
        Assert.Throws<KeyNotFoundException>(() => handler.GetOffer(Unknown));

        Assert.Equal(
            ["no text id = [nothing]", "no priceMoneyType Id = 99999", "Нет здания с id = [99999]", "No calculate param = speed"], reports.Messages);
    }

    [Fact]
    public void AnUpgradePreviewEqualsTheResultAndLeavesNoTrace()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner) { PrepareState = saved => saved.Send(commands => commands.AddUnitShards(Vetta, 100)) });
        var handler = game.Services.Resolve<ViewDataHandler>();
        string[] parameters = [ParamType.UnitStrength, ParamType.UnitHpMax, ParamType.UnitStamina];
        float[] Read((UpgradeType, int)? upgrade = null) => [.. parameters.Select(name => handler.Calculator.CalculateParam(Vetta, name, upgrade))];
        var before = Read();

        var previewed = Read((UpgradeType.UnitRarity, 2));
        Assert.Equal(before, Read());
        game.Loop.Enter(() => game.Logic.Commands.UnitUpgrateRarity(Vetta));

        Assert.Equal(previewed, Read());
        Assert.Equal(handler.Units.CalculateMaxStamina(Vetta), previewed[2]);
        Assert.True(previewed[2] > before[2]);
    }

    [Fact]
    public void OnlyRisesAreRecordedAndRaiseNoticesUntilTheNextBaseline()
    {
        // An item with the id of a money's scorer must not be merged with that money.
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["items"]![$"{CoinsScorer}"] = design["items"]!["4011"]!.DeepClone(),
        });
        var commands = game.Logic.Commands;
        var notices = new List<string>();
        var uxData = new UXData(game.Logic.State, game.Services.Resolve<IResourceService>());
        uxData.DropFell += drops => notices.AddRange(drops.Select(drop => $"{drop.IconOrvanId} {drop.Count}"));
        using var calculator = new DropCalculator(game.Logic.State);
        calculator.Refresh(uxData);

        game.Loop.Enter(() =>
        {
            commands.SetScorerValue(CoinsScorer, 0);
            commands.SetScorerValue(CoinsScorer, 5);
            commands.SetItemValue(CoinsScorer, 1);
            commands.SetScorerValue(CoinsScorer, 105);
            commands.SetScorerValue(5051, 900);
            commands.AddUnitShards(1909, 2);
            commands.SetItemValue(4001, 1);
            commands.SetItemValue(4001, 0);
        });

        Assert.Equal([new(1909, DropType.Shard, 2), new(CoinsScorer, DropType.Inventory, 1), new DropEntry(CoinsScorer, DropType.Money, 105)], calculator.SumDrop);
        Assert.Equal(["coin_0 5", "tin 1", "coin_1 100", "kite_flier_splinters 2", "hook 1"], notices);
        calculator.Refresh();
        game.Loop.Enter(() => commands.SetScorerValue(CoinsScorer, 106));
        Assert.Equal((5, 1), (notices.Count, calculator.AllDrop.Single().Count));
    }

    [Fact]
    public void AScorerPropertyComesFromTheScorersDomain()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner));
        var handler = game.Services.Resolve<ViewDataHandler>();
        var coins = handler.GetScorerProperty(CoinsScorer);
        var experience = handler.GetScorerProperty(handler.Scorers.ExpIdStatic);
        var experienceBefore = experience.Value;

        game.Loop.Enter(() =>
        {
            game.Logic.Commands.SetScorerValue(CoinsScorer, 77);
            game.Logic.Commands.AddPlayerExp(3);
        });

        Assert.Equal((77, experienceBefore + 3), (coins.Value, experience.Value));
        long? ReadStamina() => handler.GetScorerProperty(handler.Scorers.StaminaIdStatic).Value;
        Assert.Equal(handler.Units.LastTeam.Keys.Sum(handler.Units.CalculateMaxStamina), ReadStamina());

        // The team that the player has chosen, not the one that walked last.
        game.Loop.Enter(() => game.Logic.Commands.SetUnitExplorer(Vetta, -1));
        Assert.Equal(handler.Units.LastTeam.Keys.Where(id => id != Vetta).Sum(handler.Units.CalculateMaxStamina), ReadStamina());
    }

    [Fact]
    public void LinksOpenOnlyWebAndMailAddresses()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        var label = new TemplateStage(player.Game).ShowXml("""<label id="text" fontSize="60" size="auto"><LinkOpener textMessage="#text"/></label>""");
        label.Add(new UiCanvas { OverridesSorting = true, SortingOrder = 5000 });

        foreach (var address in new[] { "https://a.example/", "file:///bin/sh", "/bin/sh", "mailto:b@a.example" })
        {
            label.Get<TextLabel>()!.Text = $"<link={address}>wwwww</link>";
            player.Wait(0.6);
            player.ClickAt(player.Sight.CenterOf(label));
        }

        Assert.Equal(["https://a.example/", "mailto:b@a.example"], player.Game.Desktop.OpenedLinks);
    }

    private sealed class Reports : IErrorController
    {
        public List<string> Messages { get; } = [];

        public ErrorHandleResult ProcessErrorResult(IError error) => throw new InvalidOperationException(error.Message);

        public void ProcessError(IError error) => Messages.Add(error.Message);

        public void Dispose()
        {
        }
    }
}
