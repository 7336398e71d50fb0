using Base;

namespace Client.Screens.Units;

/// <summary>A value that a unit has, and the one that a window previews.</summary>
public interface IUpgradeProgress
{
    int CurrentValue { get; }

    IObservableValue<int> UpgradeValue { get; }
}

/// <summary>Previews the step after the current one.</summary>
public sealed class NextStep(int current) : IUpgradeProgress
{
    public int CurrentValue => current;

    public IObservableValue<int> UpgradeValue { get; } = new ObservableValue<int>(current + 1);
}
