/*
 * Holds an on/off value and shows it by swapping two objects and sliding a knob. Clicks, IsOn and
 * SetWithoutNotify all end in Switch, which asks the group whether it may turn off, stores the
 * value, has the group turn the others off, redraws and then raises Changed. The group turns the
 * others off through their own Switch, so their events come before this one's. The knob stays
 * untouched until OnCreated has recorded its resting place.
 */
using System.Numerics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Engine.Canvas;

/// <summary>An on/off control. Its event is raised only when the value changes.</summary>
public sealed class Toggle : ClickControl
{
    private const float SlideSeconds = 0.14f;

    private bool _isOn;
    private float _slid;
    private Vector2? _knobHome;
    private Routine? _slide;

    public TemplateEvent<bool> Changed { get; } = new();

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Remove(this);
            field = value;
            field?.Add(this);
        }
    }

    /// <summary>Shown while it is on.</summary>
    public SceneObject? On { get; set; }

    /// <summary>Shown while it is off.</summary>
    public SceneObject? Off { get; set; }

    /// <summary>Slides by <see cref="KnobTravel"/> to the right when it is switched on.</summary>
    public RectTransform? Knob { get; set; }

    public float KnobTravel { get; set; }

    public bool IsOn
    {
        get => _isOn;
        set => Switch(value, notify: true);
    }

    /// <summary>Sets the value without raising events, including for the group's other toggles that turn off.</summary>
    public void SetWithoutNotify(bool isOn) => Switch(isOn, notify: false);

    protected internal override void OnCreated()
    {
        base.OnCreated();
        Group ??= Object.Parent?.GetInParents<ToggleGroup>();
        _knobHome = Knob?.AnchoredPosition;
        _slid = _isOn ? 1 : 0;
        Draw();
    }

    /// <summary>
    /// The setter takes it off the group's list, so MustKeep no longer counts it.
    /// </summary>
    protected internal override void OnDestroyed() => Group = null;

    protected override void OnClicked() => IsOn = !IsOn;

    internal void Switch(bool isOn, bool notify)
    {
        if (isOn == _isOn || (!isOn && Group?.MustKeep(this) == true))
        {
            return;
        }

        // Stored before the group acts: each other toggle asks MustKeep as it turns off, and is
        // let go because this one already reads as on.
        _isOn = isOn;
        if (isOn)
        {
            Group?.SwitchOffOthers(this, notify);
        }

        Draw();
        if (notify)
        {
            Changed.Invoke(isOn);
        }
    }

    private void Draw()
    {
        On?.SetActive(_isOn);
        Off?.SetActive(!_isOn);
        if (Knob == null || _knobHome == null)
        {
            return;
        }

        if (IsLive && Object.Loop.Time.Frame > 0)
        {
            _slide?.Stop();
            _slide = Object.Loop.Start(Slide(), Object);
        }
        else
        {
            _slid = _isOn ? 1 : 0;
            Place();
        }
    }

    private IEnumerator<Wait?> Slide()
    {
        var goal = _isOn ? 1 : 0;
        while (_slid != goal)
        {
            var step = Object.Loop.Time.RealDelta / SlideSeconds;
            // The step is a share of the whole trip: 0.035 s gives 0.25. Clamping lands exactly on
            // the goal, which ends the loop.
            _slid = _slid < goal ? Math.Min(goal, _slid + step) : Math.Max(goal, _slid - step);
            Place();
            yield return Wait.NextFrame;
        }
    }

    private void Place()
    {
        // Eases both ends: 0.25 becomes 0.0625 * 2.5 = 0.15625, while 0 and 1 stay as they are.
        var eased = _slid * _slid * (3 - (2 * _slid));
        Knob!.AnchoredPosition = _knobHome!.Value + new Vector2(KnobTravel * eased, 0);
    }
}

/// <summary>
/// Keeps one toggle on at a time, among its descendants and the toggles that reference it. Enforces nothing while disabled.
/// </summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> _toggles = [];

    internal void Add(Toggle toggle)
    {
        // Listed first, so that MustKeep finds this toggle on and lets the previous one go.
        _toggles.Add(toggle);
        if (toggle.IsOn)
        {
            SwitchOffOthers(toggle, notify: false);
        }
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    /// <summary>
    /// True when no other member is on, so clicking the only one that is on changes nothing.
    /// </summary>
    internal bool MustKeep(Toggle toggle) => IsEnabled && !_toggles.Exists(other => other != toggle && other.IsOn);

    internal void SwitchOffOthers(Toggle toggle, bool notify)
    {
        if (!IsEnabled)
        {
            return;
        }

        // Loops over a copy, since a Changed handler may add or remove toggles meanwhile.
        foreach (var other in _toggles.ToArray())
        {
            if (other != toggle)
            {
                other.Switch(false, notify);
            }
        }
    }
}
