using Base;
using Client.Framework.Windows;
using Engine.Animation;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace Client.Startup;

/// <summary>The built content in one language.</summary>
public sealed class GameContent : IDisposable
{
    private readonly AssetStore _assets;

    public GameContent(string folder, string language)
    {
        Folder = folder;

        // Loading the component types takes as long as reading the picture index, so both happen at once.
        _ = Task.Run(typeof(ViewTemplates).Assembly.GetTypes);
        _assets = new AssetStore(folder, EngineLog.Error);
        Texts = new GameTexts(Path.Combine(folder, "texts"), language);
        Templates = new TemplateLibrary(Path.Combine(folder, "templates"), _assets, Texts);
        ViewTemplates.Register(Templates);
        _assets.Add(name => Templates.Has(name) ? Templates.Find(name) : null, name => throw new KeyNotFoundException($"There is no template '{name}'"));
        _assets.Add(Material.Find, _ => new Material(Shade.None));
        _assets.AddFiles("Storages/{0}.json", Json.Read<ResourcesStorage>, _ => new ResourcesStorage());
    }

    public string Folder { get; }

    public IAssets Assets => _assets;

    public IEnumerable<string> PictureNames => _assets.PictureNames;

    public GameTexts Texts { get; }

    public TemplateLibrary Templates { get; }

    public void ReleaseUnused(long allowedBytes) => _assets.ReleaseUnused(allowedBytes);

    /// <summary>Reads the pixels of all that a scene shows, so that its first frame is not late.</summary>
    public void Prepare(Scene scene) => _assets.Prepare(scene.GetAll<SpriteRenderer>().Select(sprite => sprite.Picture)
        .Concat(scene.GetAll<Image>().Select(image => image.Picture))
        .Concat(scene.GetAll<PuppetRenderer>().SelectMany(figure => figure.Puppet?.Pictures ?? []))
        .Concat(scene.GetAll<PuppetImage>().SelectMany(figure => figure.Puppet?.Pictures ?? []))
        .OfType<Picture>());

    public void Dispose() => _assets.Dispose();
}
