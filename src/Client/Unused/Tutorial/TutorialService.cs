/*
 * Chooses tutorials and starts their scenarios through the executor. Start and later updates from
 * the logic go through Refresh, which first lets TutorialUpdateController unlock and advance
 * tutorials and only then looks for one to play. A finished tutorial triggers the same round
 * again, so tutorials follow one another until the logic has no data for a next one. A scenario
 * must have been created under the id that the logic returns before that id is played.
 */
using Base;
using Core.Contracts.Tutorial;
using Engine.Loop;
using Systems.Contracts;

namespace Core.Tutorial;

/// <summary>The scenarios by name.</summary>
public sealed class TutorialStorage(ICoroutineProvider provider) : IDisposable
{
    private readonly Dictionary<string, TutorialScenario> _scenarios = [];

    /// <summary>
    /// Names must be unique: Add throws for a name that is already present.
    /// </summary>
    public void CreateScenario(string name, IEnumerable<IAction> actions, IEnumerable<IAction> jobs) =>
        _scenarios.Add(name, new(provider, name, actions, jobs));

    public ITutorialScenario GetScenario(string id) =>
        _scenarios.GetValueOrDefault(id) ?? throw new KeyNotFoundException("Нет сценария с именем " + id);

    public void Dispose()
    {
        foreach (var scenario in _scenarios.Values)
        {
            scenario.Dispose();
        }
    }
}

/// <summary>Lets the game unlock and advance its tutorials, as soon as any may start.</summary>
public sealed class TutorialUpdateController(ILogicHelper logic) : IDisposable
{
    private IDisposable? _dispose;

    public void UpdateTutorialStates(Action onDone)
    {
        if (logic.IsAvailableStartTutorial.Value)
        {
            Unlock(onDone);
            return;
        }

        // Only one wait is kept: a later call replaces the earlier one, whose onDone is then not
        // called.
        _dispose?.Dispose();
        _dispose = logic.IsAvailableStartTutorial.SubscribeToChanges(isAvailable =>
        {
            if (isAvailable)
            {
                // One signal is enough. With the subscription ended, a change to false and back to
                // true does not unlock a second time.
                _dispose?.Dispose();
                Unlock(onDone);
            }
        });
    }

    public void Dispose() => _dispose?.Dispose();

    private void Unlock(Action onDone)
    {
        if (logic.HasNewUnlockedTutorial())
        {
            logic.UnlockNewTutorials(() => Advance(onDone));
        }
        else
        {
            Advance(onDone);
        }
    }

    private void Advance(Action onDone)
    {
        // Read only after the unlocking has reported back, so the logic is asked in the state that
        // the unlocking left.
        var ids = logic.GetAdvancedTutorials().ToList();
        if (ids.Count > 0)
        {
            logic.AdvanceTutorials(ids, onDone);
        }
        else
        {
            onDone();
        }
    }
}

/// <summary>Decides when a tutorial begins, and which.</summary>
public sealed class TutorialService(ILogicHelper logic, ICoroutineProvider coruntineProvider, ITutorialExecutor executor)
    : ITutorialService, IDisposable
{
    private readonly ObservableValue<bool> _tutorialRunning = new(false);
    private readonly ObservableValue<string?> _availableForStart = new(null);
    private readonly TutorialStorage _storage = new(coruntineProvider);
    private readonly TutorialUpdateController _tutorialUpdateController = new(logic);
    private bool _isEnabled;
    private string? _currentTutorialScenario;

    public IObservableValue<bool> TutorialRunning => _tutorialRunning;

    public IObservableValue<string?> AvailableForStart => _availableForStart;

    public void CreateScenario(string name, IEnumerable<IAction> actions, IEnumerable<IAction> jobs) =>
        _storage.CreateScenario(name, actions, jobs);

    public void Start(Action onStarted)
    {
        EngineLog.Log("TutorialService Start");
        _isEnabled = true;
        Refresh(() =>
        {
            // The refresh may wait for availability, and the service can be disabled meanwhile;
            // then nothing is played and onStarted is not called.
            if (!_isEnabled)
            {
                return;
            }

            if (logic.GetTutorialData(findRestore: true) is { } data)
            {
                Play(data);
            }
            else
            {
                _tutorialRunning.Value = false;
            }

            // Subscribed only now, so that updates raised during the first refresh do not start
            // another one.
            logic.OnUpdate += Update;
            onStarted();
        });
    }

    public void SetEnabled(bool isEnabled)
    {
        if (isEnabled == _isEnabled)
        {
            return;
        }

        EngineLog.Log($"TutorialService Set enabled: {isEnabled}");
        // Set before the abort below, so that a finish callback caused by it cannot start the next
        // tutorial.
        _isEnabled = isEnabled;
        if (isEnabled)
        {
            _tutorialRunning.Value = true;
            TryStartTutorial();
            return;
        }

        executor.Abort(_currentTutorialScenario);
        _currentTutorialScenario = null;
    }

    public bool HasPendingTutorials() => logic.GetTutorialData(findRestore: true) != null;

    public void Dispose()
    {
        logic.OnUpdate -= Update;
        _storage.Dispose();
        _tutorialUpdateController.Dispose();
    }

    private void Update() => Refresh(TryStartTutorial);

    private void Refresh(Action onDone)
    {
        // True already while the logic is being asked; Start or TryStartTutorial sets it back to
        // false when they find nothing to play.
        _tutorialRunning.Value = true;
        _availableForStart.Value = logic.GetReadyToOpenTutorials().FirstOrDefault();
        _tutorialUpdateController.UpdateTutorialStates(onDone);
    }

    private void TryStartTutorial()
    {
        if (_currentTutorialScenario != null || !_isEnabled)
        {
            return;
        }

        if (logic.GetTutorialData(findRestore: false) is not { } data)
        {
            _tutorialRunning.Value = false;
            return;
        }

        // Stored before Play, because a scenario may finish within the call. FinishTutorial would
        // then clear the id first, and storing it afterwards would block later starts.
        _currentTutorialScenario = data.Id;
        Play(data);
    }

    private void Play(StartTutorialData data) => executor.ExecuteScenario(data, _storage.GetScenario(data.Id), FinishTutorial);

    private void FinishTutorial()
    {
        // Cleared before the update, since TryStartTutorial returns early while an id is set.
        _currentTutorialScenario = null;
        Update();
    }
}
