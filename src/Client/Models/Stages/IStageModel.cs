using Base;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The state of a stage's timed special goal.</summary>
public enum SpecTargetState
{
    Complete = 0,
    Disable = 1,
    Progress = 2,
}

/// <summary>The player's progress in one stage.</summary>
public interface IStageModel
{
    /// <summary>The result of the last preview. Money is listed by its scorer id.</summary>
    IReadOnlyList<DropEntry> PossibleDrop { get; }

    /// <summary>Entry 0 is the stage's goal, 1 to 3 are its stars.</summary>
    IReadOnlyList<IObservableValue<bool>> CompleteDifficulty { get; }

    IObservableValue<bool> IsLocked { get; }

    /// <summary>The tries left today.</summary>
    IObservableValue<int> DailyNumbler { get; }

    int Id { get; }

    IStage Static { get; }

    IObservableValue<SpecTargetState> SpecState { get; }

    /// <summary>When the special goal ends, in UTC Unix seconds; 0 if there is none.</summary>
    long FinishTime { get; }

    /// <summary>The price of buying today's tries back.</summary>
    IPrice? RefreshDailyPrice { get; }
}
