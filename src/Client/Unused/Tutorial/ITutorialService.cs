using Base;

namespace Core.Contracts.Tutorial;

public interface ITutorialService
{
    /// <summary>The first tutorial that the player can open.</summary>
    IObservableValue<string?> AvailableForStart { get; }

    void SetEnabled(bool isEnabled);

    IObservableValue<bool> TutorialRunning { get; }
}

public readonly record struct StartTutorialData(string Id, int Stage);
