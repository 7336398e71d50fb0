using Client.Framework.Windows;
using Engine.Assets;
using Engine.Loop;
using Engine.Templates;

namespace Client.Startup;

/// <summary>The built content in one language. Another thread may read it while the window opens.</summary>
public sealed class GameContent : IDisposable
{
    private readonly AssetStore _assets;

    public GameContent(string folder, string language)
    {
        Folder = folder;
        _assets = new AssetStore(folder, EngineLog.Error);
        Templates = new TemplateLibrary(Path.Combine(folder, "templates"), _assets, TextFile.Read(Path.Combine(folder, "texts", language + ".json")));
        ViewTemplates.Teach(Templates);
    }

    public string Folder { get; }

    public IAssets Assets => _assets;

    public TemplateLibrary Templates { get; }

    public void ReleaseUnused(long allowedBytes) => _assets.ReleaseUnused(allowedBytes);

    public void Dispose() => _assets.Dispose();
}
