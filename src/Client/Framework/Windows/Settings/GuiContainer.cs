/*
 * Exposes the object that carries the component in two roles: the parent transform for views and
 * the object to destroy.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>The parent of open or parked views.</summary>
public interface IGuiContainer
{
    RectTransform Root { get; }

    SceneObject DisposableObject { get; }
}

public sealed class GuiContainer : Component, IGuiContainer
{
    public RectTransform Root => (RectTransform)Transform;

    public SceneObject DisposableObject => Object;
}
