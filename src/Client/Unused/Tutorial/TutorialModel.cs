using Client.Framework.Windows;

namespace Client.Story;

/// <summary>A tutorial window model without a view.</summary>
public sealed class TutorialModel : BaseWindowModel<TutorialModel>;
