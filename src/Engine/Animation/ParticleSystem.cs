using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>Plays a drawn effect, emits particles, or both. Particle systems on child objects can play with it.</summary>
public sealed class ParticleSystem : Drawable
{
    // Effects are drawn for a figure of this height.
    private const float FigureHeight = 300;

    private readonly List<Particle> _particles = [];
    private readonly List<ParticleSystem> _below = [];
    private Figure? _figure;
    private Random _random = Random.Shared;
    private SKRect[] _cells = [];
    private SKRotationScaleMatrix[] _places = [];
    private SKColor[] _colors = [];
    private float _time;
    private float _due;

    /// <summary>A drawing from <c>content/art/effects/</c> that plays its clip.</summary>
    public Puppet? Effect
    {
        get;
        set
        {
            field = value;
            _figure = value == null ? null : new Figure(value);
        }
    }

    /// <summary>The particle picture.</summary>
    public Picture? Picture { get; set; }

    /// <summary>Starts automatically when its object is activated.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Seconds during which it emits; a drawn effect lasts as long as its clip.</summary>
    public float Duration { get; set; } = 1;

    public bool IsLooping { get; set; }

    /// <summary>The number of particles emitted at the start.</summary>
    public int Burst { get; set; }

    /// <summary>Particles emitted per second after the burst.</summary>
    public float Rate { get; set; }

    /// <summary>Shortest and longest life, in seconds.</summary>
    public FloatRange Life { get; set; } = new(1, 1);

    /// <summary>Units per second.</summary>
    public FloatRange Speed { get; set; } = new(100, 200);

    /// <summary>Degrees, 90 is upwards.</summary>
    public FloatRange Direction { get; set; } = new(0, 360);

    /// <summary>Size at birth and at the end, 1 is that of the picture; each differs a little.</summary>
    public FloatRange Size { get; set; } = new(1, 1);

    /// <summary>Degrees per second.</summary>
    public FloatRange Spin { get; set; }

    /// <summary>Vertical acceleration in units per second squared; negative values fall.</summary>
    public float Lift { get; set; }

    /// <summary>The size of the emission area, centred on the object.</summary>
    public Vector2 Area { get; set; }

    public SKColor Color { get; set; } = SKColors.White;

    /// <summary>The random seed; 0 picks a new one each time.</summary>
    public int Seed { get; set; }

    public float MainDuration => EffectClip?.Seconds ?? Duration;

    public bool IsPlaying { get; private set; }

    public override SKRect Bounds
    {
        get
        {
            var reach = (Math.Max(Speed.From, Speed.To) + (MathF.Abs(Lift) * Life.To / 2)) * Life.To;
            var scattered = SKRect.Inflate(SKRect.Create(-Area.X / 2, -Area.Y / 2, Area.X, Area.Y), reach, reach);
            return Effect == null ? scattered : SKRect.Union(scattered, SKMatrix.CreateScale(Fit, Fit).MapRect(Effect.Shape.Box));
        }
    }

    // An effect is normally sorted one step in front of its figure; one marked as behind goes one step behind it.
    internal override int DrawingOrder => Effect?.Shape.Effect is { IsBehind: true } ? SortingOrder - 2 : SortingOrder;

    // The effect scales with the size of the figure, but a hit on a small one must still be easy to see.
    private float Fit => Effect?.Shape.Effect is { Spot: not "field" } && Object.Parent?.GetInParents<PuppetRenderer>()?.Puppet is { } figure
        ? Math.Clamp(-figure.Shape.Top.Y / FigureHeight, Effect.Shape.Effect.Spot == "hit" && EffectClip is { IsLooping: false } ? 1 : 0.6f, 1.5f)
        : 1;

    private Clip? EffectClip => Effect?.Clips.GetValueOrDefault(Effect.Shape.Rests[0]);

    public void Play(bool withChildren = true)
    {
        (_time, _due, IsPlaying) = (0, Burst, true);
        if (Seed != 0)
        {
            _random = new Random(Seed);
        }

        if (EffectClip is { } clip)
        {
            _figure!.Show(clip, 0);
        }

        ForThoseBelow(withChildren, static system => system.Play(false));
    }

    /// <param name="clear">Also removes the live particles.</param>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        IsPlaying = false;
        if (clear)
        {
            _particles.Clear();
        }

        ForThoseBelow(withChildren, clear ? static system => system.Stop(false, true) : static system => system.Stop(false));
    }

    private void ForThoseBelow(bool isWanted, Action<ParticleSystem> act)
    {
        if (isWanted)
        {
            _below.Clear();
            Object.GetAllInChildren(_below, includeInactive: true);
            _below.Remove(this);
            _below.ForEach(act);
        }
    }

    protected internal override void OnEnabled()
    {
        if (PlaysAtOnce)
        {
            Play(withChildren: false);
        }
    }

    protected internal override void OnDisabled() => Stop(withChildren: false, clear: true);

    protected internal override void OnUpdate()
    {
        var seconds = Object.Loop.Time.Delta;
        Age(seconds);
        if (!IsPlaying)
        {
            return;
        }

        _time += seconds;
        _figure?.Advance(seconds);
        if (Picture != null)
        {
            for (_due += Rate * seconds; _due >= 1; _due--)
            {
                _particles.Add(NewParticle());
            }
        }

        if (!IsLooping && EffectClip is not { IsLooping: true } && _time >= MainDuration)
        {
            IsPlaying = false;
        }
    }

    private void Age(float seconds)
    {
        for (var index = _particles.Count - 1; index >= 0; index--)
        {
            var one = _particles[index];
            one.Age += seconds;
            if (one.Age >= one.Life)
            {
                _particles[index] = _particles[^1];
                _particles.RemoveAt(_particles.Count - 1);
                continue;
            }

            one.Motion.Y += Lift * seconds;
            one.Place += one.Motion * seconds;
            one.Turn += one.Spin * seconds;
            _particles[index] = one;
        }
    }

    private Particle NewParticle()
    {
        var (sin, cos) = MathF.SinCos(Direction.Pick(_random) * MathF.PI / 180);
        return new Particle
        {
            Life = Math.Max(Life.Pick(_random), 0.01f),
            Place = new Vector2(_random.NextSingle() - 0.5f, _random.NextSingle() - 0.5f) * Area,
            Motion = new Vector2(cos, sin) * Speed.Pick(_random),
            Turn = Spin == default ? 0 : _random.NextSingle() * 360,
            Spin = Spin.Pick(_random),
            Scale = 0.8f + (0.4f * _random.NextSingle()),
        };
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        if (_figure != null && IsPlaying)
        {
            canvas.Save();
            canvas.Scale(Fit);
            _figure.Draw(canvas, Tint.For(Color));
            canvas.Restore();
        }

        if (Picture == null || _particles.Count == 0)
        {
            return;
        }

        MakeRoom();
        var (image, cell, density) = Picture.Pixels;
        var middle = new SKPoint(cell.Width / 2, cell.Height / 2);
        for (var index = 0; index < _cells.Length; index++)
        {
            if (index >= _particles.Count)
            {
                // The canvas draws whole arrays, so unused entries are made invisible.
                (_places[index], _colors[index]) = (default, default);
                continue;
            }

            var one = _particles[index];
            var part = one.Age / one.Life;
            var scale = float.Lerp(Size.From, Size.To, part) * one.Scale / density;
            _cells[index] = cell;
            _places[index] = SKRotationScaleMatrix.Create(scale, -one.Turn * MathF.PI / 180, one.Place.X, -one.Place.Y, middle.X, middle.Y);
            // Fades in quickly and out slowly.
            _colors[index] = Color.WithAlpha((byte)(Color.Alpha * Math.Min(1, Math.Min(part * 10, (1 - part) * 3))));
        }

        canvas.DrawAtlas(image, _cells, _places, _colors, SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), Tint.For(SKColors.White));
    }

    private void MakeRoom()
    {
        if (_cells.Length < _particles.Count)
        {
            var room = Math.Max(16, _particles.Count * 2);
            (_cells, _places, _colors) = (new SKRect[room], new SKRotationScaleMatrix[room], new SKColor[room]);
        }
    }

    private struct Particle
    {
        public float Age, Life, Turn, Spin, Scale;
        public Vector2 Place, Motion;
    }
}

/// <summary>A range of numbers.</summary>
public readonly record struct FloatRange(float From, float To)
{
    /// <summary>"2 5", or "3" alone.</summary>
    public static FloatRange Parse(string text, IFormatProvider? format)
    {
        var numbers = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => float.Parse(word, format)).ToArray();
        return numbers.Length is 1 or 2 ? new FloatRange(numbers[0], numbers[^1]) : throw new FormatException($"'{text}' must be one or two numbers");
    }

    public float Pick(Random random) => From == To ? From : From + ((To - From) * random.NextSingle());
}
