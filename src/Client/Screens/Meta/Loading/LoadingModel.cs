using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the loading window.</summary>
public sealed class LoadingModel : BaseWindowModel<LoadingModel>;
