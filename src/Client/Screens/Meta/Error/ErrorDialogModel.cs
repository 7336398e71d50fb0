using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the error dialog.</summary>
public sealed class ErrorDialogModel : BaseWindowModel<ErrorDialogModel>;
