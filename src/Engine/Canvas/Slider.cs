using System.Numerics;
using Engine.Input;
using Engine.Templates;

namespace Engine.Canvas;

/// <summary>A control that holds a number and shows it by the place of a handle.</summary>
public abstract class ValueControl : Selectable, IDrag
{
    private float _value;

    /// <summary>Raised only when the value changes.</summary>
    public TemplateEvent<float> Changed { get; } = new();

    public RectTransform? Handle { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            var last = _value;
            SetWithoutNotify(value);
            if (_value != last && IsCreated)
            {
                Changed.Invoke(_value);
            }
        }
    }

    /// <summary>Sets the value without raising the change event.</summary>
    public void SetWithoutNotify(float value)
    {
        // The allowed range is known only after the whole template has been read.
        if (!IsCreated)
        {
            _value = value;
            return;
        }

        _value = Allowed(value);
        Place();
    }

    void IDrag.OnDrag(PointerData pointer) => Follow(pointer);

    protected internal override void OnCreated()
    {
        base.OnCreated();
        SetWithoutNotify(_value);
    }

    protected abstract float Allowed(float value);

    protected abstract void Place();

    protected abstract void Follow(PointerData pointer);
}

/// <summary>Chooses a value by moving a handle along its rectangle.</summary>
public sealed class Slider : ValueControl, IKeyHandler
{
    public float Min { get; set => Set(ref field, value); }

    public float Max { get; set => Set(ref field, value); } = 1;

    /// <summary>The distance between the values that can be chosen; 0 means continuous.</summary>
    public float Step { get; set => Set(ref field, value); }

    public Image? Fill { get; set; }

    private float Part => Max > Min ? (Value - Min) / (Max - Min) : 0;

    protected override void OnPressed(PointerData pointer) => Follow(pointer);

    bool IKeyHandler.OnKey(InputEvent next)
    {
        var way = next is KeyPressed { Key: Key.Right } ? 1 : next is KeyPressed { Key: Key.Left } ? -1 : 0;
        if (way == 0 || !IsUsable)
        {
            return false;
        }

        Value += way * (Step > 0 ? Step : (Max - Min) / 20);
        return true;
    }

    protected override float Allowed(float value)
    {
        value = Step > 0 ? Min + (MathF.Round((value - Min) / Step) * Step) : value;
        return Math.Clamp(value, Min, Math.Max(Min, Max));
    }

    protected override void Follow(PointerData pointer)
    {
        if (IsUsable)
        {
            var (point, box) = (UiCanvas.ToLocal(Rect, pointer.Position), Rect.Box);
            Value = Min + ((Max - Min) * Math.Clamp((point.X - box.Min.X) / box.Size.X, 0, 1));
        }
    }

    private void Set(ref float field, float value)
    {
        field = value;
        SetWithoutNotify(Value);
    }

    protected override void Place()
    {
        if (Fill != null)
        {
            Fill.FillAmount = Part;
        }

        if (Handle != null)
        {
            Handle.AnchorMin = Handle.AnchorMin with { X = Part };
            Handle.AnchorMax = Handle.AnchorMax with { X = Part };
            Handle.AnchoredPosition = Handle.AnchoredPosition with { X = 0 };
        }
    }
}

/// <summary>Shows and moves the visible part of something longer. 0 is at the left and at the lower end.</summary>
public sealed class Scrollbar : ValueControl
{
    private float _size = 0.2f;
    private Vector2 _grip;

    public bool IsVertical { get; set; } = true;

    /// <summary>The handle's part of the whole length.</summary>
    public float Size
    {
        get => _size;
        set
        {
            _size = Math.Clamp(value, 0, 1);
            Place();
        }
    }

    protected override void OnPressed(PointerData pointer)
    {
        if (Handle == null)
        {
            return;
        }

        // A press outside the handle moves the handle there.
        var point = UiCanvas.ToLocal(Handle, pointer.Position);
        _grip = Handle.Box.Contains(point) ? point - Handle.Box.Center : Vector2.Zero;
        Follow(pointer);
    }

    protected override float Allowed(float value) => Math.Clamp(value, 0, 1);

    protected override void Follow(PointerData pointer)
    {
        if (!IsUsable || _size >= 1)
        {
            return;
        }

        var (point, box) = (UiCanvas.ToLocal(Rect, pointer.Position) - _grip, Rect.Box);
        var part = IsVertical ? (point.Y - box.Min.Y) / box.Size.Y : (point.X - box.Min.X) / box.Size.X;
        Value = (part - (_size / 2)) / (1 - _size);
    }

    protected override void Place()
    {
        if (Handle == null)
        {
            return;
        }

        var start = Value * (1 - _size);
        var (min, max) = IsVertical ? (new Vector2(0, start), new Vector2(1, start + _size)) : (new Vector2(start, 0), new Vector2(start + _size, 1));
        (Handle.AnchorMin, Handle.AnchorMax) = (min, max);
        (Handle.SizeDelta, Handle.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
    }
}
