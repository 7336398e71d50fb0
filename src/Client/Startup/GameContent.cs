/*
 * Joins the asset store, the texts and the template library of one content folder, and lets
 * callers decode pictures ahead of use or release them. The library is built from the store and
 * the texts, and the store then looks templates up in the library, so the constructor's order
 * matters. Disposal goes to the store alone.
 */
using Base;
using Client.Framework.Windows;
using Client.Screens;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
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
        _assets = new AssetStore(folder, EngineLog.Error);
        Texts = new GameTexts(Path.Combine(folder, "texts"), language);
        Templates = new TemplateLibrary(Path.Combine(folder, "templates"), _assets, Texts);
        ViewTemplates.Register(Templates);
        // The library is consulted at lookup time, not now. An unknown template throws, whereas an
        // unknown material or storage below is replaced by a blank one.
        _assets.Add(name => Templates.Has(name) ? Templates.Find(name) : null, name => throw new KeyNotFoundException($"There is no template '{name}'"));
        _assets.Add(Material.Find, _ => new Material(Shade.None));
        _assets.AddFiles("Storages/{0}.json", Json.Read<ResourcesStorage>, _ => new ResourcesStorage());
    }

    public string Folder { get; }

    public IAssets Assets => _assets;

    public IEnumerable<string> PictureNames => _assets.PictureNames;

    public GameTexts Texts { get; }

    public TemplateLibrary Templates { get; }

    /// <summary>
    /// Game passes 0 before it fills any scene but the first, and a larger allowance at regular
    /// intervals while it runs.
    /// </summary>
    public void ReleaseUnused(long allowedBytes) => _assets.ReleaseUnused(allowedBytes);

    /// <summary>Builds a window and discards it, so that its templates are parsed and its pictures decoded before it is first shown.</summary>
    public void PrepareWindow<TModel>()
    {
        var window = Templates.Create(new ViewPaths().Paths[typeof(TModel)])!;
        foreach (var image in window.GetAllInChildren<Image>())
        {
            image.Picture?.Prepare();
        }

        window.Destroy();
    }

    /// <summary>Starts decoding the pictures whose names begin with one of the prefixes.</summary>
    public void PreparePictures(params string[] prefixes)
    {
        // The match is case-sensitive, and a name that fits several prefixes is still prepared
        // once. Without prefixes nothing is prepared.
        foreach (var name in PictureNames.Where(name => Array.Exists(prefixes, prefix => name.StartsWith(prefix, StringComparison.Ordinal))))
        {
            _assets.Get<Picture>(name).Prepare();
        }
    }

    public void Dispose() => _assets.Dispose();
}
