using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the list of travellers.</summary>
public sealed class UnitsListModel : BaseWindowModel<UnitsListModel>;
