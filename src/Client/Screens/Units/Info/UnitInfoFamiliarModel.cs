using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's familiar.</summary>
public sealed class UnitInfoFamiliarModel : BaseWindowModel<UnitInfoFamiliarModel>;
