using Client.Framework.Windows;

namespace Client.Story;

/// <summary>The window model of a talk.</summary>
public sealed class CutSceneModel : BaseWindowModel<CutSceneModel>;
