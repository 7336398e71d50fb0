using Engine.Assets;
using Engine.Objects;
using Engine.Templates;

namespace Systems.Resource.Core;

/// <summary>Finds assets shipped with the game or in open bundles. Names are unique, so callers need not give a location.</summary>
internal static class PackagedContent
{
    public static T? Find<T>(this IAssets assets, string name)
        where T : class
    {
        if (typeof(T) == typeof(SceneObject))
        {
            return assets.Find<Template>(name)?.Create() as T;
        }

        return assets.Has<T>(name) ? assets.Get<T>(name) : null;
    }
}
