using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>A window without content; it has no template and nothing opens it.</summary>
public sealed class UnitCollectionModel : BaseWindowModel<UnitCollectionModel>;

public sealed class UnitsCollectionScreen : BaseWindow<UnitCollectionModel>;
