using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the perk upgrade.</summary>
public sealed class UnitUpgradePerkModel : BaseWindowModel<UnitUpgradePerkModel>;
