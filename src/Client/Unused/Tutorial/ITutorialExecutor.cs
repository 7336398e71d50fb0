namespace Core.Contracts.Tutorial;

/// <summary>Plays a tutorial on the screen.</summary>
public interface ITutorialExecutor
{
    void ExecuteScenario(StartTutorialData data, ITutorialScenario scenario, Action onFinished);

    void Abort(string? id);
}
