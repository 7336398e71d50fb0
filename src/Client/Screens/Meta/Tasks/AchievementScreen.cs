namespace Client.Screens.Meta;

/// <summary>The achievements on their pennants.</summary>
public sealed class AchievementScreen : TaskListScreen<AchievementViewModel>;
