using Core.Contracts.Tutorial;
using Engine.Loop;
using Systems.Transitions;

namespace Client.Story;

/// <summary>Runs the scenarios of the framework's tutorial runner through the scenario executor.</summary>
public sealed class TutorialExecutor(IScenarioExecutor scenarioExecutor, GameLoop loop) : ITutorialExecutor
{
    private TutorialActivateScenario? _current;

    public void ExecuteScenario(StartTutorialData data, ITutorialScenario scenario, Action onFinished)
    {
        _current = new TutorialActivateScenario(data, scenario, onFinished);
        _current.SetLoop(loop);
        scenarioExecutor.Execute<Sample>(_current, null);
    }

    /// <summary>Aborts the tutorial that was started last, whatever the id.</summary>
    public void Abort(string? id) => _current?.Abort();
}

/// <summary>Wraps a running tutorial and calls back when it has finished or was aborted.</summary>
public sealed class TutorialActivateScenario(StartTutorialData data, ITutorialScenario scenario, Action callback) : BaseYieldScenario, IWaitingScenario
{
    private ITutorialScenario? _playing = scenario;

    public StartTutorialData Data => data;

    public bool IsAvailable => true;

    public int Priority => 0;

    public void Abort()
    {
        if (_playing?.IsRunning() == true)
        {
            _playing.Abort();
        }

        _playing = null;
    }

    protected override IEnumerator<Wait?> Run()
    {
        var isWaiting = true;
        _playing?.Execute(() => isWaiting = false);
        while (isWaiting && _playing != null)
        {
            yield return Wait.EndOfFrame;
        }

        callback();
    }
}
