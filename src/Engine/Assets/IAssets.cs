namespace Engine.Assets;

/// <summary>Everything that was built from content, by name: pictures, puppets, places, sounds, fonts and what else was added.</summary>
public interface IAssets
{
    /// <summary>Never fails: a missing or broken thing gives a visible placeholder, or silence, and one report that names it.</summary>
    T Get<T>(string name) where T : class;

    bool Has<T>(string name) where T : class;

    BundleShelf Bundles { get; }
}
