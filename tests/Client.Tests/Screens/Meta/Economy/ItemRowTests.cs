using System.Text.Json.Nodes;
using Client.Framework.App;
using Client.Screens.Meta;
using Engine.Canvas;
using Harness;

namespace Client.Tests.Screens.Meta;

public sealed class ItemRowTests
{
    [Fact]
    public void TheStorageListsEachItemOnceAndFollowsItsCount()
    {
        using var player = TestPlayer.Start(Shopper.Rich(prepare: commands => commands.SetItemValue(Shopper.Tin, 2)));
        var view = new TemplateStage(player.Game).Show("Gui/Screens/StorageScreen");
        var model = new StorageModel();
        Array.ForEach<object>([model, view.Get<StorageScreen>()!], player.Game.Services.GetDiObject<InjectionContainer>()!.Inject);
        player.Game.Loop.Enter(() =>
        {
            view.Get<StorageScreen>()!.Bind(model, () => { });
            view.Get<StorageScreen>()!.Bind(model, () => { });
        });
        player.Wait(1);
        var rows = view.GetAllInChildren<OldInventoryItemView>().ConvertAll(row => row.Object);

        Assert.Equal(player.Game.Logic.Static.InventoryStatic.Inventories.Count, rows.Count);
        var tin = rows.Single(row => row.GetAllInChildren<TextLabel>().Any(label => label.Text == "Tin"));
        Assert.Contains("×2", tin.GetAllInChildren<TextLabel>().Select(label => label.Text));
        player.Send(commands => commands.SetItemValue(Shopper.Tin, 0));
        Assert.Contains("×0", tin.GetAllInChildren<TextLabel>().Select(label => label.Text));
    }

    [Theory]
    [InlineData(1901, "Find the bell 0 / 2")]
    [InlineData(1902, "none")]
    public void TheMissionRowShowsTheNextMissionOrThatThereAreNone(int unitId, string shown)
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["units"]!["1901"]!["missions"] = JsonNode.Parse("""
                { "0": { "number": 0, "description": "Find the bell" }, "1": { "number": 1, "description": "Ring it" } }
                """),
        });
        var row = new TemplateStage(player.Game).ShowXml("""
            <row id="row">
              <MissionItemView expBar="#bar" count="#count" missionDescription="#next" container="#row"/>
              <StateTransitionContainer><State id="Running" shows="#next #count"/><State id="Complete"/><State id="Disable" shows="#none"/></StateTransitionContainer>
              <image id="bar" size="100 10"/><label id="next"/><label id="count" text="task_count"/><label id="none" sample="none"/>
            </row>
            """);

        player.Game.Loop.Enter(() => row.Get<MissionItemView>()!.SetData(unitId));
        player.Wait(0.1);

        Assert.Equal(shown, player.TextOf(row));
    }
}
