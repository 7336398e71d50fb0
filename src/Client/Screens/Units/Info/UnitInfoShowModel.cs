using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's full-size picture.</summary>
public sealed class UnitInfoShowModel : BaseWindowModel<UnitInfoShowModel>;
