using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the achievements.</summary>
public sealed class AchievementViewModel : BaseWindowModel<AchievementViewModel>;
