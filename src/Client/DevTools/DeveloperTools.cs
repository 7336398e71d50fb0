using Client.Framework.Windows;
using Client.Startup;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using Systems.Contracts;

namespace Client.DevTools;

/// <summary>What <c>--develop yes</c> lays over the game: the cheat button, and the overlay with the log's warnings and errors.</summary>
public sealed class DeveloperTools : Component
{
    private const int LongestMessage = 240;

    private readonly Template _overlay = null!;
    private readonly DebugMessageModel _messages = new();

    /// <summary>Creates the tools and shows the start screen; ends when the developer has closed it.</summary>
    public static IEnumerator<Wait?> Open(IElementsManager elements, DevBuildSettings settings)
    {
        var loop = elements.Resolve<GameLoop>();
        var tools = loop.Assets.Get<Template>("Cheats/DeveloperTools").Create();
        loop.Scenes.Keep(tools);
        elements.AddGameObject(tools, 0).SetInjectGameObject(tools);

        var gui = elements.Resolve<IGuiService>();
        var login = gui.GetData<LoginModel>();
        login.Model.SetSettings(settings);
        yield return Wait.For(gui.WaitWindowClose(login));
    }

    protected override void OnCreated()
    {
        // Bound directly: the window service holds one debug window at a time, so the cheat window would displace the overlay.
        _overlay.Create<DebugMessageScreen>(Object).Bind(_messages, () => { });
        EngineLog.Written += OnLogged;
    }

    protected override void OnDestroyed() => EngineLog.Written -= OnLogged;

    // Entries may come from other threads.
    private void OnLogged(LogEntry entry)
    {
        if (entry.Level != LogLevel.Log)
        {
            // A refused command gives its reason in the second line.
            var line = $"{entry.Level}: {string.Join(' ', entry.Text.Split('\n').Take(2))}";
            Object.Loop.Post(() => _messages.AddMessage(line.Length > LongestMessage ? line[..LongestMessage] + "…" : line));
        }
    }
}
