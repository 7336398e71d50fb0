using System.Numerics;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Client.Personages;

/// <summary>A character's visible body. The container is its root object; the view is the animated figure inside it.</summary>
public interface IViewModule
{
    /// <summary>The root object.</summary>
    SceneObject Instance { get; }

    /// <summary>The root's local position.</summary>
    Vector3 ContainerPosition { get; set; }

    /// <summary>The root's rotation in world space.</summary>
    Vector3 ContainerEulerAngles { get; set; }

    /// <summary>The view's local position in the root.</summary>
    Vector3 ViewPosition { get; set; }

    Vector3 WorldViewPosition { get; }

    Vector3 WorldContainerPosition { get; }

    /// <summary>The figure's bounds in the world.</summary>
    Box Bounds { get; }

    int SortingLayer { get; set; }

    int SortingOrder { get; set; }

    /// <summary>Shows the outline for half a second.</summary>
    void Backlight();

    /// <summary>Lights the figure up for an instant, when it loses health.</summary>
    void Flash();

    void SetColor(SKColor color, bool withShadow);

    void SetAlpha(float value, bool withShadow);

    void Outline(bool state);

    /// <summary>Shows or hides the mark of a valid target.</summary>
    void Selection(bool state);

    /// <summary>Selects a mob's waiting pose.</summary>
    void ChangeState(float id);

    /// <summary>Converts a world point to the root's local space.</summary>
    Vector3 InverseTransformPoint(Vector3 point);

    /// <summary>Converts a world point to the view's local space.</summary>
    Vector3 InverseViewTransformPoint(Vector3 point);

    /// <summary>Keeps the child's world placement.</summary>
    void SetChildToView(Transform child);

    /// <summary>Keeps the child's world placement.</summary>
    void SetChildToContainer(Transform child);

    Transform? GetViewTransform();

    /// <summary>Returns an entry of <see cref="PersonageData.ObjectById"/>, or null.</summary>
    /// <param name="validate">Logs an error when there is none.</param>
    object? GetObjectById(string id, bool validate = true);

    /// <summary>Whether the root still exists.</summary>
    bool ValidateRoot();

    /// <summary>Whether the view still exists.</summary>
    bool ValidateView();
}
