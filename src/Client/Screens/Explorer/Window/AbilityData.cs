namespace Gui.ViewModels.Explorer;

/// <summary>What the explorer's views know about an ability; not the unit models' <see cref="Gui.AbilityData"/>.</summary>
public sealed record AbilityData(bool IsCharges);
