using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the ability upgrade.</summary>
public sealed class UnitUpgradeAbilityModel : BaseWindowModel<UnitUpgradeAbilityModel>;
