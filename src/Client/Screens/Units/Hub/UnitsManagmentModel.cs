using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's hub.</summary>
public sealed class UnitsManagmentModel : BaseWindowModel<UnitsManagmentModel>;
