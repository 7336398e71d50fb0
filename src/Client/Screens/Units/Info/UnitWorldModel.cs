using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's home world.</summary>
public sealed class UnitWorldModel : BaseWindowModel<UnitWorldModel>;
