/*
 * Gives tests a game loop with real content and a scene driver but no game controllers. Time moves
 * when a test calls Step, in frames of fixed length, which lets tests calculate positions and
 * durations exactly.
 */
using Client.Scenes;
using Client.Startup;
using Engine.Loop;
using Engine.Objects;
using Harness;

namespace Client.Tests.Scenes;

/// <summary>A scene driver without controllers, on a loop with the built content.</summary>
internal sealed class BareScene : IDisposable
{
    public const double FrameSeconds = 0.1;

    private const LogicController.ConfigType NoControllers = (LogicController.ConfigType)(-1);

    private readonly GameContent _content = new(Path.Combine(AppContext.BaseDirectory, "content"), "en");

    public BareScene()
    {
        Loop.Assets = _content.Assets;
        new SceneObject("Driver").Add(new LogicController(NoControllers));
    }

    public GameLoop Loop { get; } = new();

    public GameLog Log { get; } = new();

    public void Step(int frames = 1)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            Loop.Advance(FrameSeconds);
        }
    }

    public SceneObject Create(string xml)
    {
        // Each call reuses the template name "test", so what is created comes from the latest XML.
        _content.Templates.Add("test", xml);
        return _content.Templates.Create("test")!;
    }

    public void Dispose()
    {
        // The loop goes first, while the log and the content that its scene uses still exist.
        Loop.Dispose();
        Log.Dispose();
        _content.Dispose();
    }
}
