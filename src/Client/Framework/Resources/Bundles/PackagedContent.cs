using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Systems.Resource.Core;

/// <summary>What came with the game, and what lies in bundles that were opened: names are unique, so nobody need say where.</summary>
internal static class PackagedContent
{
    public static T? Find<T>(string name)
        where T : class
    {
        if (typeof(T) == typeof(SceneObject))
        {
            return Find<Template>(name)?.Create() as T;
        }

        var assets = GameLoop.Current.Assets;
        return assets.Has<T>(name) ? assets.Get<T>(name) : null;
    }
}
