namespace Client.Screens.Units;

/// <summary>The window model of a traveller's story.</summary>
public sealed class UnitInfoHistoryModel : UnitWindowModel<UnitInfoHistoryModel>;
