using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of an offer.</summary>
public sealed class OfferDialogModel : BaseWindowModel<OfferDialogModel>;
