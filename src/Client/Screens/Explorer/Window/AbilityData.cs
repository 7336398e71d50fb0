namespace Gui.ViewModels.Explorer;

/// <summary>The ability flags of <see cref="Client.Screens.Explorer.BuffModel"/>; not the unit models' <see cref="Gui.AbilityData"/>.</summary>
public sealed record AbilityData(bool IsCharges);
