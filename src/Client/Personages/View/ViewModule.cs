/*
 * Carries out a character's placement, sorting, colour and marks on the scene objects named in its
 * PersonageData. The root holds the place and normally the sorting group, while the animator's
 * object inside it is the view and may carry the puppet that is coloured and measured. Backlight
 * and Flash switch an effect on and leave a timer to switch it off, which a repeated call or
 * Dispose stops. The unit and mob subclasses pass some calls on to the familiar or the animator.
 */
using System.Numerics;
using Client.Framework.App;
using Client.Scenes;
using Engine.Animation;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Client.Personages;

/// <summary>The view of a character that is drawn as a puppet.</summary>
public abstract class ViewModule : IViewModule, IDisposable
{
    private const float BacklightSeconds = 0.5f;
    private const float FlashSeconds = 0.09f;

    protected readonly ModuleContainer modules;
    protected readonly Transform viewTransform;
    /// <summary>
    /// Not readonly, because a subclass may put its own group here, as AinaViewModule does in its
    /// constructor.
    /// </summary>
    protected SortingGroup sortingGroup;

    private readonly PersonageData _data;
    private readonly PuppetRenderer? _figure;
    private CoroutineTaskManager.ITask? _backlightTask;
    private CoroutineTaskManager.ITask? _flashTask;

    protected ViewModule(ModuleContainer modules)
    {
        this.modules = modules;
        _data = (PersonageData)modules.Require<Data>();
        Instance = _data.Object;
        // Runs before the parts are used, so a missing animator is named in the log before the
        // access below fails.
        ReportMissingParts();
        sortingGroup = Instance.Get<SortingGroup>()!;
        viewTransform = _data.OrvanAnimator.Transform;
        // May be null; then Bounds is the default box, and colour, alpha and flash leave the
        // figure alone.
        _figure = viewTransform.Object.Get<PuppetRenderer>();
    }

    public SceneObject Instance { get; }

    public Vector3 ContainerPosition
    {
        get => Instance.Transform.LocalPosition;
        set => Instance.Transform.LocalPosition = value;
    }

    public Vector3 ContainerEulerAngles
    {
        get => Instance.Transform.EulerAngles;
        set => Instance.Transform.EulerAngles = value;
    }

    public Vector3 ViewPosition
    {
        get => viewTransform.LocalPosition;
        set => viewTransform.LocalPosition = value;
    }

    public Vector3 WorldViewPosition => viewTransform.Position;

    public Vector3 WorldContainerPosition => Instance.Transform.Position;

    public Box Bounds => _figure?.WorldBounds ?? default;

    public virtual int SortingLayer
    {
        get => sortingGroup.SortingLayer;
        set => sortingGroup.SortingLayer = value;
    }

    public virtual int SortingOrder
    {
        get => sortingGroup.SortingOrder;
        set => sortingGroup.SortingOrder = value;
    }

    public void Backlight()
    {
        // Stops the earlier timer, which would otherwise end the new outline too soon. A second
        // call 0.3 s after the first keeps the outline until 0.8 s, not 0.5 s.
        _backlightTask?.Stop();
        Outline(true);
        _backlightTask = CoroutineTaskManager.Task.Create(Wait.Seconds(BacklightSeconds)).Subscribe(() => Outline(false)).Start();
    }

    public void Flash()
    {
        _flashTask?.Stop();
        // Shade is set apart from Color, so the tint from SetColor is still there after the flash.
        _figure?.Shade = Shade.Bright;
        _flashTask = CoroutineTaskManager.Task.Create(Wait.Seconds(FlashSeconds)).Subscribe(() => _figure?.Shade = Shade.None).Start();
    }

    public void SetColor(SKColor color, bool withShadow)
    {
        _figure?.Color = color;
        if (withShadow)
        {
            _data.Shadow.ShadowRenderer?.Color = color;
        }
    }

    public void SetAlpha(float value, bool withShadow)
    {
        if (_figure != null)
        {
            // Keeps the figure's red, green and blue and replaces only its alpha: 0.5 becomes 128
            // of 255. With withShadow the shadow takes on the figure's whole colour, not just the
            // alpha.
            SetColor(_figure.Color.WithOpacity(value), withShadow);
        }
    }

    public virtual void Outline(bool state) => _data.Selection.OutlineObj?.SetActive(state);

    public void Selection(bool state) => _data.Selection.SelectionObj?.SetActive(state);

    /// <summary>
    /// Does nothing unless overridden; MobViewModule hands the pose to the mob's animator.
    /// </summary>
    public virtual void ChangeState(float id)
    {
    }

    public Vector3 InverseTransformPoint(Vector3 point) => Instance.Transform.ToLocal(point);

    public Vector3 InverseViewTransformPoint(Vector3 point) => viewTransform.ToLocal(point);

    public void SetChildToView(Transform child) => child.Object.SetParent(viewTransform.Object);

    public void SetChildToContainer(Transform child) => child.Object.SetParent(Instance);

    public Transform GetViewTransform() => viewTransform;

    public object? GetObjectById(string id, bool validate = true)
    {
        // On a miss found is null. Callers with a fallback, such as BallisticThrow.Prepare, pass
        // false to keep the log quiet.
        if (!_data.ObjectById.TryGetValue(id, out var found) && validate)
        {
            LogError($"no object with identifier [{id}] was found in the data [{Instance.Name}]");
        }

        return found;
    }

    public bool ValidateRoot() => !Instance.IsDestroyed;

    public bool ValidateView() => !viewTransform.Object.IsDestroyed;

    public void Dispose()
    {
        // Switches the object off directly, because the virtual Outline may look up other modules,
        // as the unit's does for its familiar. Stopping the timers keeps their callbacks from
        // reaching the figure later.
        _data.Selection.OutlineObj?.SetActive(false);
        Selection(false);
        _backlightTask?.Stop();
        _flashTask?.Stop();
    }

    private static void LogError(string message) => ErrorUtility.Error($"[Personage/ViewModule]: {message}", LogSystemType.Default);

    private void ReportMissingParts()
    {
        if (_data.Selection.OutlineObj == null)
        {
            LogError($"no highlight object set for [{Instance.Name}]");
        }

        if (_data.Selection.SelectionObj == null)
        {
            LogError($"no selection object set for [{Instance.Name}]");
        }

        if (_data.Shadow.ShadowRenderer == null)
        {
            // Only traced, not an error: a character may go without a shadow, and SetColor allows
            // for that.
            LogUtility.Trace($"no shadow object set for [{Instance.Name}]", LogSystemType.Personage_ViewModule);
        }

        if (_data.OrvanAnimator == null)
        {
            LogError($"no animator object set for [{Instance.Name}]");
        }
    }
}

/// <summary>A team unit's view; its outline includes the familiar.</summary>
public class UnitViewModule(ModuleContainer container) : ViewModule(container)
{
    public override void Outline(bool state)
    {
        base.Outline(state);
        modules.Get<IFamiliarModule>()?.Outline(state);
    }
}

public class MobViewModule(ModuleContainer container) : ViewModule(container)
{
    public override void ChangeState(float id) => modules.Require<IMobAnimator>().ChangeState(id);
}
