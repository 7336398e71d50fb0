using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the end of a battle.</summary>
public sealed class BattleEndModel : BaseWindowModel<BattleEndModel>;
