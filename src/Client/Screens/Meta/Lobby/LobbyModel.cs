using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the hall.</summary>
public sealed class LobbyModel : BaseWindowModel<LobbyModel>;
