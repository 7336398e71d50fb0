using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the rating dialog.</summary>
public sealed class RateAppModel : BaseWindowModel<RateAppModel>;
