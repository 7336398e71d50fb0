using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the level upgrade.</summary>
public sealed class UnitUpgradeLevelModel : BaseWindowModel<UnitUpgradeLevelModel>;
