using Engine.Loop;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>A progress bar. Changes are animated, and a lost amount stays visible for a moment.</summary>
public sealed class Bar : Component
{
    private const float GlideSeconds = 0.25f, LostSeconds = 0.3f;

    private float _value;
    private Routine? _glide;

    public Image? Fill { get; set; }

    /// <summary>Lies under the fill and follows it when that has shrunk.</summary>
    public Image? Lost { get; set; }

    /// <summary>The value when the view became visible.</summary>
    public float Before { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => _value;
        set
        {
            _value = Math.Clamp(value, 0, 1);
            _glide?.Stop();
            if (IsLive)
            {
                _glide = Object.Loop.Start(Glide(), Object);
            }
            else
            {
                SetImmediately(_value);
            }
        }
    }

    /// <summary>Sets the value without animation, for a bar that is reused for something else.</summary>
    public void SetImmediately(float value)
    {
        _value = Math.Clamp(value, 0, 1);
        _glide?.Stop();
        Set(Fill, _value);
        Set(Lost, _value);
    }

    protected internal override void OnCreated()
    {
        Set(Fill, _value);
        Set(Lost, Math.Max(_value, Before));
    }

    // Coroutines are suspended while the view is hidden.
    protected internal override void OnDisabled() => SetImmediately(_value);

    private IEnumerator<Wait?> Glide()
    {
        var start = Fill?.FillAmount ?? _value;
        for (var time = 0f; time < GlideSeconds; time += Object.Loop.Time.RealDelta)
        {
            Set(Fill, Between(start, _value, time / GlideSeconds));
            yield return Wait.NextFrame;
        }

        Set(Fill, _value);
        if (Lost is not { } lost)
        {
            yield break;
        }

        if (lost.FillAmount > _value)
        {
            yield return Wait.RealSeconds(LostSeconds);
        }

        start = lost.FillAmount;
        for (var time = 0f; time < GlideSeconds && start > _value; time += Object.Loop.Time.RealDelta)
        {
            Set(lost, Between(start, _value, time / GlideSeconds));
            yield return Wait.NextFrame;
        }

        Set(lost, _value);
    }

    private static void Set(Image? image, float part)
    {
        if (image != null)
        {
            image.FillAmount = part;
        }
    }

    // Fast first, then slower.
    private static float Between(float from, float to, float part) => to + ((from - to) * (1 - part) * (1 - part));
}
