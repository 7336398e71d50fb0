using Engine.Loop;

namespace Engine.Objects;

/// <summary>Loads and unloads scenes. One persistent scene holds objects that outlive the others.</summary>
public sealed class SceneManager
{
    private readonly GameLoop _loop;
    private readonly List<Scene> _loaded = [];
    private Scene? _active;
    private Scene? _filling;

    internal SceneManager(GameLoop loop) => _loop = loop;

    public event Action<Scene>? Loaded;

    /// <summary>The persistent scene; it is not unloaded until the game ends.</summary>
    public Scene Lasting { get; } = new("Lasting") { IsLoaded = true };

    public IReadOnlyList<Scene> All => _loaded;

    /// <summary>The scene that receives new root objects; the persistent scene until another is loaded.</summary>
    public Scene Active
    {
        get => _active ?? Lasting;
        set => _active = value.IsLoaded ? value : throw new ArgumentException($"The scene '{value.Name}' is not loaded", nameof(value));
    }

    /// <summary>Creates a scene's objects by name; returns false when there is no such scene.</summary>
    public Func<string, bool> Fill { get; set; } = _ => false;

    internal Scene Target => _filling ?? Active;

    public Scene? Find(string name) => _loaded.Find(scene => scene.Name == name);

    /// <summary>
    /// Loads a scene, replacing all others or additively. Returns null and changes nothing if there is no scene of this name.
    /// </summary>
    public Scene? Load(string name, bool beside = false)
    {
        var scene = new Scene(name);
        var outer = _filling;
        _filling = scene;
        try
        {
            _loop.Components.Build(() => FillAndOpen(scene, beside));
        }
        finally
        {
            _filling = outer;
        }

        if (!scene.IsLoaded)
        {
            EngineLog.Error($"There is no scene '{name}'");
            return null;
        }

        Loaded?.Invoke(scene);
        return scene;
    }

    /// <summary>False when the scene was not loaded.</summary>
    public bool Unload(Scene scene)
    {
        if (!_loaded.Remove(scene))
        {
            return false;
        }

        scene.IsLoaded = false;
        scene.Clear();
        if (_active == scene)
        {
            _active = _loaded.FirstOrDefault();
        }

        return true;
    }

    /// <summary>Lets an object and its descendants outlive their scene.</summary>
    public void Keep(SceneObject root) => Lasting.Take(root);

    internal void Close()
    {
        while (_loaded.Count > 0)
        {
            Unload(_loaded[^1]);
        }

        Lasting.Clear();
    }

    private bool FillAndOpen(Scene scene, bool beside)
    {
        try
        {
            scene.IsLoaded = Fill(scene.Name);
        }
        finally
        {
            if (!scene.IsLoaded)
            {
                scene.Clear();
            }
        }

        if (scene.IsLoaded)
        {
            // The old scenes are unloaded before any creation callback runs in the new one.
            while (!beside && _loaded.Count > 0)
            {
                Unload(_loaded[^1]);
            }

            _loaded.Add(scene);
            _active ??= scene;
        }

        return scene.IsLoaded;
    }
}
