using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the information on a currency.</summary>
public sealed class InfoMoneyModel : BaseWindowModel<InfoMoneyModel>;
