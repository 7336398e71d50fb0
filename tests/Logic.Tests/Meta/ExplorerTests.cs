/*
 * Checks the state of an exploration run: opening and closing it, creating stage records on
 * demand, and storing changes to interactive objects. A run has to be opened with SetCurrentStage
 * before scorers or objects are changed, because those writes go to the current stage. Closing it
 * empties the run's inventory but keeps the stage record.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;

namespace Logic.Tests.Meta;

public class ExplorerTests
{
    private readonly GameHost _host = new("""
        {
          "stages": {"7": {"id": 7}, "8": {"id": 8}},
          "rooms": {"1": {"id": 1, "stage_id": 7}, "2": {"id": 2, "stage_id": 8}},
          "interactive_objects": {"5": {"id": 5, "room_id": 1, "availibility": 3}, "6": {"id": 6, "room_id": 2, "availibility": 3}},
          "mobs": {"4": {"id": 4, "hp_max": {"template_id": 70, "value": 0.1}}},
          "embed_impacts": {"1": {"template_id": 18, "availibility": 1, "danger": true}}
        }
        """);

    private ExplorerAccessor Explorer => _host.Rules.ExplorerAccessor;

    [Fact]
    public void OnlyOneRunCanBeOpen()
    {
        Assert.Equal(
            ["root.current_stage_id.7", "root.isRun.True"],
            _host.Run(() => Explorer.SetCurrentStage(7)));
        Assert.Contains("Attempt to start the explore stage 2 times", Assert.Throws<InvalidOperationException>(() => _host.Run(() => Explorer.SetCurrentStage(8))).Message);

        // Spending a negative amount adds, so scorer 3 ends at 4. Scorer 4 gets 3 and then loses
        // 5, which stops at 0 instead of going to -2.
        _host.Run(() =>
        {
            Explorer.State.Inventory[1] = 5;
            Explorer.SpendScorer(3, -4);
            Explorer.SpendScorer(4, -3);
            Explorer.SpendScorer(4, 5);
        });
        Assert.Equal(["root.inventory.map.clear", "root.current_stage_id.-1", "root.isRun.False"], _host.Run(Explorer.ClearCurrentStage));

        Assert.Contains("Attempt to complete the explore stage 2 times", Assert.Throws<InvalidOperationException>(() => _host.Run(Explorer.ClearCurrentStage)).Message);
        Assert.Equal([(3, 4L), (4, 0L)], Explorer.GetStage(7).Values.Select(value => (value.Key, value.Value)));
    }

    [Fact]
    public void StageStateIsCreatedOnFirstAccess()
    {
        // The getter writes: the first call creates the record and reports one change, the second
        // finds it and reports none.
        Assert.Single(_host.Run(() => Explorer.GetStage(7)));
        Assert.Empty(_host.Run(() => Explorer.GetStage(7)));
        Assert.Equal("Не существует этапа с id = -1", Assert.Throws<InvalidOperationException>(() => Explorer.GetStage(-1)).Message);
    }

    /// <summary>Changing another stage's object does not affect that stage: the object keeps its design values there.</summary>
    [Fact]
    public void ObjectChangesAreStoredOnTheCurrentStage()
    {
        var impact = (IImpactInteractiveObject)_host.Game.Static.SettingsStatic.Impacts[1];
        // Object 6 belongs to stage 8 while stage 7 is open. Both changes are stored under stage
        // 7, but object 6 is read through its own stage and so still shows its design value.
        _host.Run(() =>
        {
            Explorer.SetCurrentStage(7);
            Explorer.SetInteractiveObject(5, impact);
            Explorer.SetInteractiveObject(6, impact);
        });

        Assert.Equal((AvailibilityType.VisibleAndEnable, true), (Explorer.GetInteractiveData(5).Availibility, Explorer.GetInteractiveData(5).Danger));
        Assert.Equal(AvailibilityType.NoVisible, Explorer.GetInteractiveData(6).Availibility);
        Assert.Equal(2, Explorer.GetStage(7).ObjectAvailibility.Count);
    }

    [Fact]
    public void StatsOfMobsHaveSinglePrecision()
    {
        var formulas = _host.Rules.FormulaController;

        // 0.1f is about 0.100000001, so a result kept as the double 0.1 would not be equal.
        Assert.Equal(0.1f, Explorer.CalculateMaxHp(4, formulas, formulas.EmptyContext).Value);
    }
}
