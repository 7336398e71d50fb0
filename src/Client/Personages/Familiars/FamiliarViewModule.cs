/*
 * Shows, hides and places the two figures of a familiar and swaps them by a cross-fade. The shown
 * form is read from the active flags of the two objects. _exchangeViewTask is set while a fade
 * runs, which makes Outline hold back a request until ShowFamiliar's fade completes. The idle
 * timer serves the small form: it is armed when that form appears and cancelled before the
 * familiar grows.
 */
using System.Numerics;
using Client.Framework.App;
using Client.Scenes;
using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;
using ITask = Client.Scenes.CoroutineTaskManager.ITask;
using Task = Client.Scenes.CoroutineTaskManager.Task;

namespace Client.Personages;

/// <summary>Switches a familiar between its forms. Both forms are active during a cross-fade, which other requests do not interrupt.</summary>
public class FamiliarViewModule : IFamiliarViewModule, IDisposable
{
    /// <summary>
    /// The root's local position at construction, to which ShowChibi returns it.
    /// </summary>
    private readonly Vector3 _place;
    private readonly ModuleContainer _modules;
    private readonly Form _familiar;
    private readonly Form _chibi;
    private readonly SceneObject? _outline;
    private readonly DowntimeTimer _downtime;
    private ITask? _exchangeViewTask;
    private bool _deferredOutline;

    public FamiliarViewModule(SceneObject instance, Transform unitViewTransform, FamiliarData familiarData, MiniFamiliarData chibiData, ModuleContainer modules)
    {
        Instance = instance;
        _modules = modules;
        _familiar = new Form(familiarData);
        _chibi = new Form(chibiData);
        _outline = familiarData.Selection.OutlineObj;
        _downtime = new DowntimeTimer(PlayIdleAction);
        // Reads the position through Instance, which must be assigned by now. With a place at x =
        // -2 and the unit's view at x = 1, DistanceToUnit gets x = -3.
        _place = ContainerPosition;
        DistanceToUnit = _place - unitViewTransform.LocalPosition;
        DowntimeAction(cancel: false);
    }

    public SceneObject Instance { get; }

    public bool IsEnabled => IsActive || IsChibi;

    public bool IsActive => _familiar.Object.IsActive;

    public bool IsChibi => _chibi.Object.IsActive;

    public int SortingOrder
    {
        get => ShownFigure?.SortingOrder ?? 0;
        set
        {
            // During a run-in the motion module sets the order through FamiliarSortingOrder, and
            // an update from the unit would overwrite it. Otherwise a value of 10 gives 9 and 11.
            if (!IsRunningIn)
            {
                _familiar.Figure.SortingOrder = value - 1;
                _chibi.Figure.SortingOrder = value + 1;
            }
        }
    }

    public int SortingLayer
    {
        get => ShownFigure?.SortingLayer ?? 0;
        set
        {
            if (!IsRunningIn)
            {
                _familiar.Figure.SortingLayer = value;
                _chibi.Figure.SortingLayer = value;
            }
        }
    }

    public int FamiliarSortingOrder
    {
        get => _familiar.Figure.SortingOrder;
        set => _familiar.Figure.SortingOrder = value;
    }

    public Vector3 ContainerPosition
    {
        get => Instance.Transform.LocalPosition;
        set => Instance.Transform.LocalPosition = value;
    }

    public Vector3 FamiliarPosition => _familiar.Object.Transform.LocalPosition;

    public Vector3 ChibiPosition => _chibi.Object.Transform.LocalPosition;

    public Vector3 DistanceToUnit { get; }

    public Box FamiliarBounds => _familiar.Figure.WorldBounds;

    /// <summary>
    /// The full-size form wins while both are active; null means the familiar is hidden.
    /// </summary>
    private PuppetRenderer? ShownFigure => IsActive ? _familiar.Figure : IsChibi ? _chibi.Figure : null;

    private bool IsRunningIn => _modules.Get<IFamiliarMotionModule>() is { HasMeleeParameter: true };

    public void ShowFamiliar()
    {
        // Only a familiar that shows just its small form can grow, so a hidden one stays hidden.
        if (!IsChibi || IsActive)
        {
            return;
        }

        _modules.Require<IFamiliarEffectModule>().PlayFromChibi(out var effectSeconds);
        // The outline would stand out around a figure that is still transparent. It is remembered
        // and shown after the fade, unless ResetDefferdOutline or a later Outline(false) drops it.
        if (_outline is { IsActive: true })
        {
            _outline.SetActive(false);
            _deferredOutline = true;
        }

        // Has to come before the fade ends, because DowntimeAction is ignored once the small form
        // is inactive.
        DowntimeAction(cancel: true);
        // The fade takes half the effect's lifetime: an effect of 1 s gives 0.5 s, a missing one
        // gives 0.
        CrossFade(_chibi, _familiar, effectSeconds / 2, () => Outline(_deferredOutline));
    }

    public void ShowChibi()
    {
        if (!IsActive || IsChibi)
        {
            return;
        }

        _modules.Require<IFamiliarEffectModule>().PlayToChibi(out var effectSeconds);
        _outline?.SetActive(false);
        // Not beside the unit's figure, which may still be on its way back from a foe.
        ContainerPosition = _place;
        CrossFade(_familiar, _chibi, effectSeconds / 2, _downtime.Arm);
    }

    public void Enable(bool value)
    {
        if (value)
        {
            _chibi.Object.SetActive(true);
            _downtime.Arm();
            return;
        }

        // Also undoes a cross-fade or a run-in that is cut short, so that the familiar is whole and in place when it returns.
        Dispose();
        _familiar.Hide();
        _chibi.Hide();
        ContainerPosition = DistanceToUnit;
    }

    public void Outline(bool state)
    {
        // Only a request to show is deferred. A request to hide takes effect at once and also
        // clears a deferred one.
        _deferredOutline = state && _exchangeViewTask != null;
        if (!_deferredOutline)
        {
            _outline?.SetActive(state);
        }
    }

    public void ChildToParentContainer(Transform child) => child.Object.SetParent(Instance);

    public void ChildToParentFamiliar(Transform child) => child.Object.SetParent(_familiar.Object);

    public void ChildToParentChibi(Transform child) => child.Object.SetParent(_chibi.Object);

    public void DowntimeAction(bool cancel)
    {
        if (IsChibi)
        {
            _downtime.Set(cancel);
        }
    }

    public void ResetDefferdOutline() => _deferredOutline = false;

    public object? GetObjectById(string id)
    {
        // During a cross-fade the full-size form's data is searched.
        if (!(IsActive ? _familiar : _chibi).Data.ObjectById.TryGetValue(id, out var found))
        {
            ErrorUtility.Error($"[Familiar/ViewModule]]: no object with identifier [{id}] was found in familiar data [{Instance.Name}]", LogSystemType.Default);
        }

        return found;
    }

    public void Dispose()
    {
        // Enable(false) calls this as well, so it must leave the module usable.
        _downtime.Cancel();
        _exchangeViewTask?.Stop();
        _exchangeViewTask = null;
    }

    private void CrossFade(Form from, Form to, float seconds, Action completed)
    {
        // Set before activation, since a hidden form is kept opaque and would flash at full
        // strength.
        to.SetAlpha(0);
        to.Object.SetActive(true);
        var fade = TweenUtils.Float(0, 1, seconds, alpha =>
        {
            to.SetAlpha(alpha);
            from.SetAlpha(1 - alpha);
        });
        _exchangeViewTask = Task.Create(fade).Subscribe(() =>
        {
            // Must precede completed(): Outline would take the fade for a running one, defer the
            // request again and leave the outline hidden.
            _exchangeViewTask = null;
            // Without an exchange effect the fade has no length and delivers no value.
            to.SetAlpha(1);
            from.Hide();
            completed();
        }).Start();
    }

    private void PlayIdleAction()
    {
        if (_modules.Get<IMiniFamiliarAnimator>() is { } animator)
        {
            // On the pier no effect module is registered, so the animator gets null for its event
            // handler.
            var action = animator.Action(_modules.Get<IFamiliarEffectModule>() is { } effects ? effects.Play : null);
            // The next idle action is timed from the end of this one, and not at all if the small
            // form has gone meanwhile.
            Task.Create(action).Subscribe(() => DowntimeAction(cancel: false)).Start();
        }
    }

    private sealed class Form(PersonageData data)
    {
        public PersonageData Data => data;

        public SceneObject Object => data.OrvanAnimator.Object;

        public PuppetRenderer Figure => Object.Get<PuppetRenderer>()!;

        public void SetAlpha(float alpha)
        {
            Figure.Color = Figure.Color.WithOpacity(alpha);
            // The shadow takes the figure's whole colour, tint included, not just its opacity.
            data.Shadow.ShadowRenderer?.Color = Figure.Color;
        }

        /// <summary>Leaves the form opaque and at rest for the next time it is shown.</summary>
        public void Hide()
        {
            // A fade leaves this form at opacity 0, and Enable(true) shows the small form without
            // a fade, so it would be invisible if the opacity were not restored here.
            Object.SetActive(false);
            data.OrvanAnimator.Rewind();
            SetAlpha(1);
        }
    }
}
