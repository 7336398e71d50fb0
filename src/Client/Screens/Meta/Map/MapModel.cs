using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the world map.</summary>
public sealed class MapModel : BaseWindowModel<MapModel>;
