using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the shop.</summary>
public sealed class ShopModel : BaseWindowModel<ShopModel>;
