using Base;
using Core.Contracts.Tutorial;

namespace Client.Story;

/// <summary>Tells the framework's tutorial runner that there is nothing to run: lessons are frames of cut scenes.</summary>
public sealed class TutorialLogicHelper : ILogicHelper
{
    /// <summary>Never raised.</summary>
    public event Action? OnUpdate
    {
        add { }
        remove { }
    }

    public IObservableValue<bool> IsAvailableStartTutorial { get; } = new ObservableValue<bool>(false);

    public bool HasNewUnlockedTutorial() => false;

    public IEnumerable<string> GetAdvancedTutorials() => [];

    public void UnlockNewTutorials(Action onDone) => onDone();

    public void AdvanceTutorials(IReadOnlyCollection<string> ids, Action onDone) => onDone();

    public IEnumerable<string> GetReadyToOpenTutorials() => [];

    public StartTutorialData? GetTutorialData(bool findRestore) => null;
}
