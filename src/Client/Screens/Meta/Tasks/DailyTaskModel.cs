using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the daily and tutorial tasks.</summary>
public sealed class DailyTaskModel : BaseWindowModel<DailyTaskModel>;
