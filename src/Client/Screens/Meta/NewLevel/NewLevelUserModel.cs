using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the announcement of a new player level.</summary>
public sealed class NewLevelUserModel : BaseWindowModel<NewLevelUserModel>;
