using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the stage selection of a zone.</summary>
public sealed class SelectionZoneModel : BaseWindowModel<SelectionZoneModel>;
