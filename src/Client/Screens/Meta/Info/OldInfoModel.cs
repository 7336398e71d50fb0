using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the plain information dialog.</summary>
public sealed class OldInfoModel : BaseWindowModel<OldInfoModel>;
