using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the star upgrade.</summary>
public sealed class UnitUpgradeStarsModel : BaseWindowModel<UnitUpgradeStarsModel>;
