using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the result of a wish.</summary>
public sealed class GachaResultModel : BaseWindowModel<GachaResultModel>;
