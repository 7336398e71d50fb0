using Client.Framework.Windows;

namespace Client.DevTools;

/// <summary>The window model of the debug message overlay.</summary>
public sealed class DebugMessageModel : BaseWindowModel<DebugMessageModel>;
