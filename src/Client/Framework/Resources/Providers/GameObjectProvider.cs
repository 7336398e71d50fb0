/*
 * Loads templates by name through the base class and offers ready scene objects through Copies.
 * CopyProvider holds no state but the GameObjectProvider it wraps: it forwards loading, lookup and
 * unloading there and turns a loaded template into a new object with Create.
 */
using Base;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Systems.Resource.Core.Client;

/// <summary>Provides templates. <see cref="Copies"/> instantiates them.</summary>
public sealed class GameObjectProvider : OrvanObjectProvider<Template>
{
    public GameObjectProvider(GameLoop loop, IResourceSystem processor, ResourcesStorage storage, bool isLazyCached)
        : base(loop, processor, storage, isLazyCached) => Copies = new CopyProvider(this);

    public CopyProvider Copies { get; }

    /// <summary>Serves a new object each time.</summary>
    public sealed class CopyProvider(GameObjectProvider templates) : ILoadedResourceProvider<SceneObject>
    {
        public SceneObject? DefaultResource => null;

        public SceneObject? LoadSync(string name) => templates.LoadSync(name)?.Create();

        public IObservableValue<SceneObject?> LoadAsync(string name, int? customPriority = null)
        {
            // Holds null until the template has loaded, and stays null if there is none. One
            // object is made per call, so readers of the same value share it.
            var value = new ObservableValue<SceneObject?>(null);
            LoadResource(name, true, loaded => value.Value = loaded, customPriority);
            return value;
        }

        public void LoadResource(string name, bool cached, Action<SceneObject?> callback, int? customPriority = null) =>
            templates.LoadResource(name, cached, template => callback(template?.Create()), customPriority);

        public bool HasResource(string name) => templates.HasResource(name);

        public bool HasSyncLoad(string name) => templates.HasSyncLoad(name);

        public void UnloadResource(string id) => templates.UnloadResource(id);

        /// <summary>
        /// Nothing to release here: the templates belong to the outer provider.
        /// </summary>
        public void Dispose()
        {
        }
    }
}
