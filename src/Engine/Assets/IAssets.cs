namespace Engine.Assets;

/// <summary>Provides built assets by name: pictures, puppets, places, sounds, fonts and any other registered type.</summary>
public interface IAssets
{
    /// <summary>
    /// Never throws: for a missing or broken asset it returns a visible placeholder, or silence, and reports the name once.
    /// </summary>
    T Get<T>(string name) where T : class;

    bool Has<T>(string name) where T : class;

    BundleShelf Bundles { get; }
}
