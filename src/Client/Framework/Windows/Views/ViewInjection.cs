using Client.Framework.Widgets;
using Engine.Objects;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>Injects the components of a view in the order they depend on.</summary>
public static class ViewInjection
{
    /// <summary>Injects all marked components of a hierarchy. Widgets come last because they fill other components as they start.</summary>
    public static void InjectWidgetsLast(this IElementsManager elements, SceneObject root)
    {
        foreach (var component in root.GetAllInChildren<IInjecteble>(includeInactive: true).OrderBy(component => component is BaseWidget))
        {
            // A widget that refills its list destroys the items that were collected above.
            if (component is not Component { IsDestroyed: true })
            {
                elements.SetInject(component);
            }
        }
    }
}
