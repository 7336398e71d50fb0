using Engine.Loop;

namespace Engine.Objects;

/// <summary>Loads scenes and ends them. One scene always stays, for what outlives the others.</summary>
public sealed class SceneManager
{
    private readonly GameLoop _loop;
    private readonly List<Scene> _loaded = [];
    private Scene? _active;
    private Scene? _filling;

    internal SceneManager(GameLoop loop) => _loop = loop;

    public event Action<Scene>? Loaded;

    public event Action<Scene>? Unloaded;

    /// <summary>Never unloaded before the game ends.</summary>
    public Scene Lasting { get; } = new("Lasting") { IsLoaded = true };

    public IReadOnlyList<Scene> All => _loaded;

    /// <summary>Takes new objects that have no parent; before the first scene, the lasting one does.</summary>
    public Scene Active
    {
        get => _active ?? Lasting;
        set => _active = value.IsLoaded ? value : throw new ArgumentException($"The scene '{value.Name}' is not loaded", nameof(value));
    }

    /// <summary>Makes the objects of a scene by its name; false when there is no such scene.</summary>
    public Func<string, bool> Fill { get; set; } = _ => false;

    internal Scene Target => _filling ?? Active;

    public Scene? Find(string name) => _loaded.Find(scene => scene.Name == name);

    /// <summary>Opens a scene in place of all others, or beside them. Null when there is none of this name; then nothing changes.</summary>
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

        Unloaded?.Invoke(scene);
        return true;
    }

    /// <summary>Lets an object outlive its scene, with all below it.</summary>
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
            // The old scenes end before anything in the new one is told that it exists.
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
