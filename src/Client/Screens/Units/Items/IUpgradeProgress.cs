using Base;

namespace Client.Screens.Units;

/// <summary>A value that a unit has, and the one that a window previews.</summary>
public interface IUpgradeProgress
{
    int CurrentValue { get; }

    IObservableValue<int> UpgradeValue { get; }
}
