using Base;
using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The pier's model, as its window sees it.</summary>
public interface ITransportModel : IWindowViewModel
{
    ITransportAPI Transport { get; }

    /// <summary>The ids of the units that the player owns.</summary>
    IReadOnlyList<int> Units { get; }

    IReadOnlyList<int> AllReserveSlots { get; }

    /// <summary>The energy that the units in the team slots bring along.</summary>
    IObservableValue<int> TeamStamina { get; }

    /// <summary>False while all team slots are empty.</summary>
    IObservableValue<bool> CanContinue { get; }

    ITransportUnitData GetData(int unitId);

    /// <summary>Picks a unit, or places it if a slot has been picked.</summary>
    void SetUnitId(int unitId);

    void ShowStamina();

    void Continue();
}

/// <summary>One unit of the pier's list.</summary>
public interface ITransportUnitData
{
    int Id { get; }

    /// <summary>Picked, and waiting for a slot.</summary>
    IObservableValue<bool> Select { get; }

    /// <summary>Stands in a team or reserve slot.</summary>
    IObservableValue<bool> InCommand { get; }

    int? Slot { get; }
}
