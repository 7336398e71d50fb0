using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>The window model of the achievements.</summary>
public sealed class AchievementViewModel : TaskListModel<AchievementViewModel>
{
    protected override TaskType ListedType => TaskType.Achievement;
}
