using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the curtain that covers a level change.</summary>
public sealed class LoadingExploreModel : BaseWindowModel<LoadingExploreModel>;
