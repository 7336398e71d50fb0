using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the result of a purchase.</summary>
public sealed class ShopResultModel : BaseWindowModel<ShopResultModel>;
