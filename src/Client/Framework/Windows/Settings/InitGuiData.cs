using Engine.Loop;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>The constructor arguments of the window engine.</summary>
/// <param name="Provider">Runs the show and hide coroutines.</param>
/// <param name="InjectView">Injects a view and its parts; called before every show.</param>
public sealed record InitGuiData(GuiInitSettings Settings, GameLoop Loop, IUpdateProvider Provider, Action<IGuiView> InjectView);
