using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's stats.</summary>
public sealed class UnitInfoStatsModel : BaseWindowModel<UnitInfoStatsModel>;
