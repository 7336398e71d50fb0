using Base;
using Engine.Loop;

namespace Core.Contracts.Tutorial;

/// <summary>What the game knows of its tutorials, and where it keeps how far the player has come.</summary>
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

/// <summary>Plays a tutorial on the screen.</summary>
public interface ITutorialExecutor
{
    void ExecuteScenario(StartTutorialData data, ITutorialScenario scenario, Action onFinished);

    void Abort(string? id);
}

public interface ITutorialService
{
    /// <summary>The first tutorial that the player can open.</summary>
    IObservableValue<string?> AvailableForStart { get; }

    void SetEnabled(bool isEnabled);

    IObservableValue<bool> TutorialRunning { get; }
}

public interface ITutorialScenario
{
    bool IsRunning();

    void Execute(Action onFinished);

    void Abort();
}

/// <summary>One step of a tutorial, or a job that runs beside the steps.</summary>
public interface IAction
{
    IEnumerator<Wait?> Execute();

    void Abort();

    void SetEnabled(bool enable);
}

public readonly record struct StartTutorialData(string Id, int Stage);
