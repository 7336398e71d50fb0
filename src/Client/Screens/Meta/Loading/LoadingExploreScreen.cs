using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The curtain that shuts for a level change and opens on the new level.</summary>
public sealed class LoadingExploreScreen : BaseWindow<LoadingExploreModel>;
