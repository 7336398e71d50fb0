using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the information on an item.</summary>
public sealed class InfoInventoryModel : BaseWindowModel<InfoInventoryModel>;
