using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using Engine.Templates;
using SkiaSharp;

namespace Harness;

/// <summary>Hides whatever a started game shows and puts single templates in its place, injected with the game's real services.</summary>
public sealed class TemplateStage
{
    private readonly OffscreenGame _game;

    public TemplateStage(OffscreenGame game)
    {
        _game = game;
        // Until the loading window has gone and the first window has settled.
        game.Run(1);
        foreach (var scene in game.Loop.Scenes.All.Append(game.Loop.Scenes.Lasting))
        {
            scene.GetAll<Camera>().ForEach(camera => camera.IsEnabled = false);
            scene.GetAll<UiCanvas>().ForEach(canvas => canvas.IsEnabled = false);
            scene.GetAll<Drawable>().ForEach(drawable => drawable.IsEnabled = false);
        }

        Camera = new SceneObject("Preview camera").Add(new Camera { Background = SKColor.Parse("#1B1F3B"), IsMain = false, Order = -1 });
        Canvas = new SceneObject("Preview", null, new RectTransform());
        Canvas.Add(new UiCanvas());
    }

    /// <summary>Paints the background, and shows templates of the world that bring no camera.</summary>
    public Camera Camera { get; }

    public SceneObject Canvas { get; }

    public TemplateLibrary Templates => _game.Content.Templates;

    /// <summary>Creates and injects a template: on the canvas if it needs one, else in the world.</summary>
    public SceneObject Show(string path, SceneObject? parent = null)
    {
        var template = Templates.Find(path) ?? throw new FileNotFoundException($"There is no template '{path}'");
        SceneObject made = null!;
        _game.Loop.Enter(() =>
        {
            made = template.Create(parent ?? (template.NeedsCanvas ? Canvas : null));
            _game.Services.SetInjectGameObject(made);
        });
        return made;
    }

    /// <summary>The same for a template that a test writes.</summary>
    public SceneObject ShowXml(string xml)
    {
        Templates.Add("test", xml);
        return Show("test");
    }
}
