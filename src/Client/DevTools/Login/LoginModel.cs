using Client.Framework.Windows;

namespace Client.DevTools;

/// <summary>The window model of the development start screen.</summary>
public sealed class LoginModel : BaseWindowModel<LoginModel>;
