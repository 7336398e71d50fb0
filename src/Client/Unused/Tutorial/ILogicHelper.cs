using Base;

namespace Core.Contracts.Tutorial;

/// <summary>Provides the game's tutorials and stores the player's progress in them.</summary>
public interface ILogicHelper
{
    IObservableValue<bool> IsAvailableStartTutorial { get; }

    bool HasNewUnlockedTutorial();

    IEnumerable<string> GetAdvancedTutorials();

    void UnlockNewTutorials(Action onDone);

    void AdvanceTutorials(IReadOnlyCollection<string> ids, Action onDone);

    IEnumerable<string> GetReadyToOpenTutorials();

    /// <summary>The tutorial to start now; with <paramref name="findRestore"/> also one that a former run left unfinished.</summary>
    StartTutorialData? GetTutorialData(bool findRestore);

    event Action? OnUpdate;
}
