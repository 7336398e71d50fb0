using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the team selection before a run.</summary>
public sealed class TransportModel : BaseWindowModel<TransportModel>;
