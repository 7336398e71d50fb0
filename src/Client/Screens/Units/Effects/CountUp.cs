using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>Counts a label to each new whole number instead of letting it jump. A label that is not in view jumps.</summary>
public sealed class CountUp : Component
{
    private const float CountSeconds = 0.4f;

    private readonly TextLabel _label = null!;

    private float _from;
    private int _target;
    private float _progress = 1;

    private float Shown => float.Lerp(_from, _target, _progress);

    public void SetValue(int value)
    {
        _from = Shown;
        _target = value;
        SetProgress(IsLive ? 0 : 1);
    }

    protected override void OnDisabled() => SetProgress(1);

    protected override void OnUpdate()
    {
        if (_progress < 1)
        {
            SetProgress(Math.Min(1, _progress + (Object.Loop.Time.RealDelta / CountSeconds)));
        }
    }

    private void SetProgress(float progress)
    {
        _progress = progress;
        _label.Text = $"{(int)MathF.Round(Shown)}";
    }
}
