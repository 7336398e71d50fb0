using System.Numerics;
using Engine.Loop;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>A puppet that plays its clips.</summary>
public sealed class Figure
{
    private const float BlendSeconds = 0.12f;
    private const float GreatestSwing = 75;

    private readonly SKPaint _fading = new();
    private readonly Joints _joints;
    private readonly Joints _earlier;
    private readonly int _whole;
    private readonly PartPose[] _poses;
    private readonly PartPose[] _earlierPoses;
    private readonly float[] _swings;
    private readonly float[] _none;
    private readonly Clip.PartMovement?[] _movements;

    // The last poses of the previous clip, blended into the start of the new one.
    private readonly PartPose[] _leftPoses;
    private readonly float[] _leftSwings;
    private float _blended = float.PositiveInfinity;

    private float _wind;
    private bool _isPlaced;

    public Figure(Puppet puppet)
    {
        Puppet = puppet;
        _whole = puppet.Shape.Parts.Count;
        (_joints, _earlier) = (new Joints(puppet.Shape), new Joints(puppet.Shape));
        (_poses, _earlierPoses, _leftPoses) = (new PartPose[_whole + 1], new PartPose[_whole + 1], new PartPose[_whole + 1]);
        _movements = new Clip.PartMovement?[_whole + 1];
        (_swings, _leftSwings, _none) = (new float[_whole], new float[_whole], new float[_whole]);
    }

    /// <summary>Creates a figure that plays its idle clip.</summary>
    public static Figure Resting(Puppet puppet, float phase = 0)
    {
        var figure = new Figure(puppet) { Phase = phase };
        if (puppet.Clips.TryGetValue(puppet.Shape.Rests[0], out var clip))
        {
            figure.Play(clip);
        }

        return figure;
    }

    public Puppet Puppet { get; }

    public Clip? Clip
    {
        get;
        private set
        {
            field = value;
            for (var part = 0; part < _whole; part++)
            {
                _movements[part] = value?.Find(Puppet.Shape.Parts[part].Name);
            }

            _movements[_whole] = value?.Find(Clip.Whole);
        }
    }

    /// <summary>The start offset into a looping clip, from 0 to 1, so a crowd does not move in step.</summary>
    public float Phase { get; init; }

    /// <summary>Seconds since the clip began; it keeps counting while a clip loops or rests.</summary>
    public float Time { get; private set; }

    public bool HasEnded => Clip is not { IsLooping: true } && Time >= (Clip?.Seconds ?? 0);

    public void Play(string clip)
    {
        if (Puppet.Clips.TryGetValue(clip, out var found))
        {
            Play(found);
        }
        else
        {
            EngineLog.Error($"'{Puppet.Shape.Name}' has no clip '{clip}'");
        }
    }

    /// <summary>Starts the clip with a short cross-fade.</summary>
    public void Play(Clip clip)
    {
        if (Clip != null)
        {
            Place();
            _poses.CopyTo(_leftPoses, 0);
            _swings.CopyTo(_leftSwings, 0);
            _blended = 0;
        }

        (Clip, Time, _isPlaced) = (clip, clip.IsLooping ? Phase * clip.Seconds : 0, false);
    }

    /// <summary>Shows the clip at the given time, without a cross-fade.</summary>
    public void Show(Clip clip, float time) =>
        (Clip, Time, _wind, _blended, _isPlaced) = (clip, time, time, float.PositiveInfinity, false);

    public void Advance(float seconds)
    {
        Time += seconds;
        _wind += seconds;
        _blended += seconds;
        _isPlaced = false;
    }

    /// <summary>Draws it with its feet at the origin of the canvas, whose y grows downwards.</summary>
    /// <param name="hidden">Numbers of parts that are left out.</param>
    public void Draw(SKCanvas canvas, SKPaint paint, IReadOnlySet<int>? hidden = null)
    {
        Place();
        var whole = _poses[_whole];
        var alpha = paint.Color.Alpha;
        var seen = alpha / 255f * Math.Clamp(whole.Fade, 0, 1);
        if (seen <= 0)
        {
            return;
        }

        if (seen < 1)
        {
            // Fade as one layer, or the body would show through a fading arm.
            _fading.Color = SKColors.White.WithAlpha((byte)(seen * 255));
            canvas.SaveLayer(Reach, _fading);
        }
        else
        {
            canvas.Save();
        }

        canvas.Translate(whole.X * Puppet.Shape.Size, whole.Y * Puppet.Shape.Size);
        canvas.RotateDegrees(whole.Turn);
        canvas.Scale(whole.Wide, whole.Tall);
        for (var part = 0; part < _whole; part++)
        {
            var partSeen = Math.Clamp(_poses[part].Fade, 0, 1);
            if (partSeen <= 0 || hidden?.Contains(part) == true)
            {
                continue;
            }

            paint.Color = paint.Color.WithAlpha((byte)(255 * partSeen));
            var place = _joints[part];
            canvas.Save();
            canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
            Puppet.Pictures[part].Draw(canvas, paint);
            canvas.Restore();
        }

        paint.Color = paint.Color.WithAlpha(alpha);
        canvas.Restore();
    }

    // Arms and leaps reach beyond the drawn pose.
    private SKRect Reach => SKRect.Inflate(Puppet.Shape.Box, Puppet.Shape.Box.Width / 2, Puppet.Shape.Box.Height / 2);

    /// <summary>Where a point of a part is now, with its feet at the origin and y growing downwards.</summary>
    public SKPoint PointOf(int part, SKPoint drawn)
    {
        Place();
        var point = Vector2.Transform(Joints.Vector(drawn), _joints[part]);
        return new SKPoint(point.X, point.Y);
    }

    private void Place()
    {
        if (_isPlaced)
        {
            return;
        }

        _isPlaced = true;
        for (var part = 0; part <= _whole; part++)
        {
            _poses[part] = PoseOf(part, 0);
        }

        _joints.Place(Puppet.Order, _poses, _none);
        if (Puppet.Lagging.Length == 0)
        {
            return;
        }

        foreach (var group in Puppet.Lagging)
        {
            foreach (var part in group.Order)
            {
                _earlierPoses[part] = PoseOf(part, group.Seconds);
            }

            _earlier.Place(group.Order, _earlierPoses, _none);
            foreach (var part in group.Parts)
            {
                _swings[part] = Swing(part);
            }
        }

        _joints.Place(Puppet.Order, _poses, _swings);
    }

    private PartPose PoseOf(int part, float secondsAgo)
    {
        var mixed = (_blended - secondsAgo) / BlendSeconds;
        if (mixed <= 0)
        {
            return _leftPoses[part];
        }

        var pose = Clip?.At(_movements[part], Time - secondsAgo) ?? PartPose.Drawn;
        return mixed < 1 ? PartPose.Mix(_leftPoses[part], pose, mixed) : pose;
    }

    /// <summary>Returns the angle in degrees by which a trailing part lags, so that its tip points to where it was.</summary>
    private float Swing(int index)
    {
        var part = Puppet.Shape.Parts[index];
        var (pivot, tip) = (Joints.Vector(part.Pivot), Joints.Vector(part.Tip));
        var place = _joints[index];
        var now = Vector2.Transform(pivot, place);
        var run = new Vector2((Clip?.Speed ?? 0) * Puppet.Shape.Size * part.LagSeconds, 0);
        var swing = Joints.Angle(Vector2.Transform(tip, _earlier[index]) - run - now) - Joints.Angle(Vector2.Transform(tip, place) - now);
        var degrees = MathF.IEEERemainder(swing, 2 * MathF.PI) * 180 / MathF.PI;
        if (part.Parent >= 0 && _joints[part.Parent].GetDeterminant() < 0)
        {
            degrees = -degrees;
        }

        degrees = Math.Clamp(degrees, -GreatestSwing, GreatestSwing) + (2.5f * MathF.Sin((_wind * 2.4f) + (part.LagSeconds * 20)));
        return _blended < BlendSeconds ? float.Lerp(_leftSwings[index], degrees, _blended / BlendSeconds) : degrees;
    }
}
