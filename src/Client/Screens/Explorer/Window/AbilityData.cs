namespace Gui.ViewModels.Explorer;

/// <summary>The ability flags for views of buffs; not the unit models' <see cref="Gui.AbilityData"/>.</summary>
public sealed record AbilityData(bool IsCharges);
