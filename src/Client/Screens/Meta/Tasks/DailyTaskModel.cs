using Client.Framework.Windows;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>The window model of the daily and tutorial tasks.</summary>
public sealed class DailyTaskModel : BaseWindowModel<DailyTaskModel>
{
    public void Init(TaskType type) => throw new NotImplementedException();
}
