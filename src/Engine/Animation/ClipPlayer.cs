using System.Numerics;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>
/// Plays clips on its object and its descendants, which the clips address by name; "all" is the object itself. Tracks are offsets from
/// the template's placement.
/// </summary>
public sealed class ClipPlayer : Component, IClipPlayer
{
    private readonly Dictionary<string, Clip> _clips = [];
    private readonly Dictionary<string, Target?> _targets = [];

    /// <summary>The clips of a file in <c>content/clips/</c>.</summary>
    public ClipBook? Book
    {
        get;
        set
        {
            field = value;
            foreach (var clip in value?.Clips.Values ?? [])
            {
                Add(clip);
            }
        }
    }

    /// <summary>The name of the clip that plays automatically.</summary>
    public string Plays { get; set; } = "";

    /// <summary>Restarts <see cref="Plays"/> every time the object is activated, before it is drawn.</summary>
    public bool Replays { get; set; }

    public IReadOnlyDictionary<string, Clip> Clips => _clips;

    public IReadOnlyList<string> Rests { get; set; } = [];

    public Clip? Clip { get; private set; }

    /// <summary>-1 plays backwards.</summary>
    public float Speed { get; set; } = 1;

    public float Time { get; set; }

    public bool IsPlaying { get; private set; }

    public void Add(Clip clip) => _clips[clip.Name] = clip;

    /// <summary>Begins at the start, or at the end when it plays backwards.</summary>
    public void Play(string clip)
    {
        if (_clips.TryGetValue(clip, out var found))
        {
            Play(found);
        }
        else
        {
            EngineLog.Error($"'{Object.Name}' has no clip '{clip}'");
        }
    }

    public void Play(Clip clip)
    {
        (Clip, Time, IsPlaying) = (clip, Speed < 0 ? clip.Seconds : 0, true);
        Sample();
    }

    public void Stop() => IsPlaying = false;

    /// <summary>Jumps to the last pose of the playing clip. A looping clip plays on.</summary>
    public void Finish()
    {
        if (IsPlaying && Clip is { IsLooping: false })
        {
            Time = Speed < 0 ? 0 : Clip.Seconds;
            IsPlaying = false;
            Sample();
        }
    }

    /// <summary>Applies the clip's pose at the current time.</summary>
    public void Sample()
    {
        foreach (var part in Clip?.Parts ?? [])
        {
            if (!_targets.TryGetValue(part, out var target))
            {
                _targets[part] = target = Find(part) is { } found ? new Target(found) : null;
            }

            target?.Show(Clip!.At(part, Time));
        }
    }

    protected internal override void OnEnabled()
    {
        if (Replays && Plays != "")
        {
            Play(Plays);
        }
    }

    protected internal override void OnStarted()
    {
        if (!Replays && Plays != "")
        {
            Play(Plays);
        }
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying || Clip == null)
        {
            return;
        }

        Time += Object.Loop.Time.Delta * Speed;
        if (!Clip.IsLooping && (Speed < 0 ? Time <= 0 : Time >= Clip.Seconds))
        {
            (Time, IsPlaying) = (Math.Clamp(Time, 0, Clip.Seconds), false);
        }

        Sample();
    }

    private SceneObject? Find(string part) => part == Animation.Clip.Whole ? Object : Below(Object, part);

    private static SceneObject? Below(SceneObject parent, string name)
    {
        foreach (var child in parent.Children)
        {
            if ((child.Name == name ? child : Below(child, name)) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>An animated object with its original placement from the template.</summary>
    private sealed class Target(SceneObject one)
    {
        private readonly Vector3 _position = one.Transform.LocalPosition;
        private readonly Vector3 _angles = one.Transform.LocalEulerAngles;
        private readonly Vector3 _scale = one.Transform.LocalScale;
        private Vector2? _rest;

        public void Show(in PartPose pose)
        {
            var transform = one.Transform;

            // Clips turn clockwise and count y downwards, like drawings.
            var offset = new Vector2(pose.X, -pose.Y);
            if (transform is not RectTransform rect)
            {
                transform.LocalPosition = _position + new Vector3(offset, 0);
            }
            else if (_rest != null || offset != Vector2.Zero)
            {
                // Read only now: a layout group places the rectangle later than its first sample, and keeps it until a clip moves it.
                _rest ??= rect.AnchoredPosition;
                rect.AnchoredPosition = _rest.Value + offset;
            }

            transform.LocalEulerAngles = _angles - new Vector3(0, 0, pose.Turn);
            transform.LocalScale = _scale * new Vector3(pose.Wide, pose.Tall, 1);
            Fade(Math.Clamp(pose.Fade, 0, 1));
        }

        private void Fade(float seen)
        {
            var alpha = (byte)(seen * 255);
            foreach (var component in one.Components)
            {
                switch (component)
                {
                    case CanvasGroup group:
                        group.Alpha = seen;
                        return;
                    case Graphic graphic:
                        graphic.Color = graphic.Color.WithAlpha(alpha);
                        break;
                    case SpriteRenderer sprite:
                        sprite.Color = sprite.Color.WithAlpha(alpha);
                        break;
                    case PuppetRenderer puppet:
                        puppet.Color = puppet.Color.WithAlpha(alpha);
                        break;
                }
            }
        }
    }
}

/// <summary>The clips of one file.</summary>
public sealed record ClipBook(string Name, IReadOnlyDictionary<string, Clip> Clips);
