/*
 * Answers for a unit's view with the root object alone. The constructor takes the root and the
 * selection mark from the Data module, and position, rotation and sorting then read and write
 * straight through to the root. With no figure to ask about, the figure's members return default,
 * null or false and the effect methods are empty. Data must be in the container before this is
 * built, the order that UnitDummyLogic.Initialize keeps.
 */
using System.Numerics;
using Client.Framework.App;
using Client.Scenes;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Client.Personages;

/// <summary>The view of a dummy unit: a root and a selection mark without a figure.</summary>
public sealed class UnitDummyViewModule : IViewModule
{
    private readonly SortingGroup _sortingGroup;
    private readonly SceneObject? _selection;

    public UnitDummyViewModule(ModuleContainer modules)
    {
        // The module is requested as Data but has to be a PersonageData, or the cast throws.
        var data = (PersonageData)modules.Require<Data>();
        Instance = data.Object;
        _selection = data.Selection.SelectionObj;
        // The root must carry a SortingGroup, because the sorting properties use it without a null
        // check.
        _sortingGroup = Instance.Get<SortingGroup>()!;
        // A missing mark is reported but does not stop construction; Selection then does nothing.
        if (_selection == null)
        {
            ErrorUtility.Error($"[Unit/ViewModule]: no selection object set for [{Instance.Name}]", LogSystemType.Default);
        }
    }

    public SceneObject Instance { get; }

    /// <summary>
    /// Relative to the root's parent, while WorldContainerPosition reads the same transform in
    /// world space.
    /// </summary>
    public Vector3 ContainerPosition { get => Instance.Transform.LocalPosition; set => Instance.Transform.LocalPosition = value; }

    public Vector3 ContainerEulerAngles { get => Instance.Transform.EulerAngles; set => Instance.Transform.EulerAngles = value; }

    /// <summary>Only stored; nothing moves with it.</summary>
    public Vector3 ViewPosition { get; set; }

    public Vector3 WorldViewPosition => default;

    public Vector3 WorldContainerPosition => Instance.Transform.Position;

    public Box Bounds => default;

    public int SortingLayer { get => _sortingGroup.SortingLayer; set => _sortingGroup.SortingLayer = value; }

    public int SortingOrder { get => _sortingGroup.SortingOrder; set => _sortingGroup.SortingOrder = value; }

    public void Selection(bool state) => _selection?.SetActive(state);

    public Vector3 InverseTransformPoint(Vector3 point) => default;

    public Vector3 InverseViewTransformPoint(Vector3 point) => default;

    public Transform? GetViewTransform() => null;

    public object? GetObjectById(string id, bool validate = true) => null;

    /// <summary>False although the root exists, so that motion code leaves the dummy alone.</summary>
    public bool ValidateRoot() => false;

    public bool ValidateView() => false;

    public void Backlight() { }

    public void Flash() { }

    public void SetColor(SKColor color, bool withShadow) { }

    public void SetAlpha(float value, bool withShadow) { }

    public void Outline(bool state) { }

    public void ChangeState(float id) { }

    public void SetChildToView(Transform child) { }

    public void SetChildToContainer(Transform child) { }
}
