using Engine.Loop;

namespace Core.Contracts.Tutorial;

public interface ITutorialScenario
{
    bool IsRunning();

    void Execute(Action onFinished);

    void Abort();
}

/// <summary>One step of a tutorial, or a job that runs in parallel with the steps.</summary>
public interface IAction
{
    IEnumerator<Wait?> Execute();

    void Abort();

    void SetEnabled(bool enable);
}
