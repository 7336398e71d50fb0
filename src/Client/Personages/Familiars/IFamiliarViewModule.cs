using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Personages;

/// <summary>A familiar's visible body: the full-size form ("familiar") and the small form ("chibi") under one root.</summary>
public interface IFamiliarViewModule
{
    /// <summary>The familiar's root.</summary>
    SceneObject Instance { get; }

    /// <inheritdoc cref="IFamiliarModule.IsEnabled"/>
    bool IsEnabled { get; }

    /// <inheritdoc cref="IFamiliarModule.IsActive"/>
    bool IsActive { get; }

    /// <inheritdoc cref="IFamiliarModule.IsChibi"/>
    bool IsChibi { get; }

    /// <summary>Setting it puts the full-size form one step behind the value and the small form one in front. Ignored during a run-in.</summary>
    int SortingOrder { get; set; }

    int SortingLayer { get; set; }

    /// <summary>The full-size form's own order.</summary>
    int FamiliarSortingOrder { get; set; }

    /// <summary>The root's local position in the unit's root.</summary>
    Vector3 ContainerPosition { get; set; }

    Vector3 FamiliarPosition { get; }

    Vector3 ChibiPosition { get; }

    /// <summary>The offset of the familiar's place from the unit's view.</summary>
    Vector3 DistanceToUnit { get; }

    Box FamiliarBounds { get; }

    /// <summary>Cross-fades to the full-size form.</summary>
    void ShowFamiliar();

    /// <summary>Cross-fades to the small form.</summary>
    void ShowChibi();

    /// <inheritdoc cref="IFamiliarModule.Enable"/>
    void Enable(bool value);

    void Outline(bool state);

    void ChildToParentContainer(Transform child);

    void ChildToParentFamiliar(Transform child);

    void ChildToParentChibi(Transform child);

    /// <summary>Arms or cancels the timer of the small form's idle action.</summary>
    void DowntimeAction(bool cancel);

    /// <summary>Forgets an outline that was requested during a cross-fade.</summary>
    void ResetDefferdOutline();

    /// <summary>Looks in the data of the form that is shown; logs an error and returns null when the id is missing.</summary>
    object? GetObjectById(string id);
}
