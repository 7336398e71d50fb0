using Client.Framework.Windows;

namespace Client.DevTools;

/// <summary>The window model of the cheat window.</summary>
public sealed class CheatViewModel : BaseWindowModel<CheatViewModel>;
