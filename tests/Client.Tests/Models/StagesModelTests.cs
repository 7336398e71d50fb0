using Client.Models;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Models;

public sealed class StagesModelTests : IDisposable
{
    private const int Temples = 11, Harbour = 12;
    private const int Gatehouse = 102, Bell = 111, StillWater = 112;
    private const int Coin = 601, CoinScorer = 5001;

    private readonly OffscreenGame _game = OffscreenGame.Start(new(NamedPlayer.Beginner));

    private IStagesModel Stages => _game.Services.Resolve<IStagesModel>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void WinningTheStoryStageUnlocksTheNextAndMovesTheStoryOn()
    {
        Assert.Equal([101, 102, 111, 112, 113, 114], Stages.GetOrderedStages(Temples));
        Assert.Equal((Temples, Bell), (Stages.CurrentZoneId, Stages.CurrentStageId));
        Assert.Equal((true, false), (Stages.GetStage(StillWater).IsLocked.Value, Stages.GetZone(Harbour).IsUnlock));
        Assert.Equal(EndWindowType.Lobby, Stages.GetNextLocation().Type);

        Run(Bell, LogExplorerType.FinishLose);
        Assert.Equal((EndWindowType.Stage, Stages.GetStage(Bell)), Stages.GetNextLocation());

        Run(Bell, LogExplorerType.FinishImpact);
        Assert.Equal(EndWindowType.CurrentStage, Stages.GetNextLocation().Type);
        Assert.Equal((StillWater, false), (Stages.CurrentStageId, Stages.GetStage(StillWater).IsLocked.Value));
        Assert.Equal([true, false, false, true], Stages.GetStage(Bell).CompleteDifficulty.Select(goal => goal.Value));

        Run(Bell, LogExplorerType.FinishImpact);
        Assert.Equal(EndWindowType.Stage, Stages.GetNextLocation().Type);
        Run(Gatehouse, LogExplorerType.FinishLose);
        Assert.Equal(EndWindowType.Lobby, Stages.GetNextLocation().Type);
    }

    [Fact]
    public void SearchFindsOnlyPlayableStagesAndMatchesTheKindOfDrop()
    {
        Assert.Equal([Bell], Stages.GetForItem(Coin, DropType.Money));
        Assert.Empty(Stages.GetForItem(CoinScorer, DropType.Inventory));
        Assert.Throws<ArgumentOutOfRangeException>(() => Stages.GetForItem(Coin, DropType.None));
    }

    [Fact]
    public void OnlyWhatIsDrawnIsMarkedAsAChance()
    {
        Assert.All(Stages.GetStage(Bell).PossibleDrop, drop => Assert.Equal(drop.Type != DropType.Money, drop.IsChance));
        Assert.Contains(Stages.GetStage(Bell).PossibleDrop, drop => drop.IsChance);
    }

    [Fact]
    public void SpecialGoalRunsUntilMidnightAndComesAgainAfterItWasCompleted()
    {
        Run(Bell, LogExplorerType.FinishImpact);
        var goal = Stages.GetStage(Bell).SpecState;
        Assert.Null(Stages.GetSpecTaskStage(Temples));

        PassMidnight();
        Assert.Equal((SpecTargetState.Progress, Bell), (goal.Value, Stages.GetSpecTaskStage(Temples)));
        Run(Bell, LogExplorerType.FinishImpact);
        Assert.Equal(SpecTargetState.Complete, goal.Value);

        _game.Restart();
        goal = Stages.GetStage(Bell).SpecState;
        Assert.Equal(SpecTargetState.Complete, goal.Value);
        PassMidnight();
        Assert.Equal(SpecTargetState.Progress, goal.Value);

        // No ticker runs on a stage, so nothing starts the next day's goal.
        _game.Loop.Enter(() => _game.Logic.Commands.StartExplorer(Bell));
        PassMidnight();
        Assert.Equal(SpecTargetState.Disable, goal.Value);
    }

    private void PassMidnight()
    {
        _game.Clock.AdvanceToMidnight();
        _game.Run(1.2);
    }

    private void Run(int stage, LogExplorerType result) => _game.Loop.Enter(() =>
    {
        _game.Logic.Commands.StartExplorer(stage);
        Stages.SaveCurrent();
        _game.Logic.Commands.EndExplorer([], result);
    });
}
