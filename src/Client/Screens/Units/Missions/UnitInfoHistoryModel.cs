using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of a traveller's history.</summary>
public sealed class UnitInfoHistoryModel : BaseWindowModel<UnitInfoHistoryModel>;
