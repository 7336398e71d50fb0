using System.Numerics;
using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>The screen's size, cameras and canvases. Points are pixels from the upper left corner.</summary>
public sealed class Screen
{
    private readonly List<Camera> _cameras = [];
    private Vector2 _size = new(1920, 1080);

    public event Action? Resized;

    /// <summary>In pixels.</summary>
    public Vector2 Size
    {
        get => _size;
        set
        {
            if (_size != value && value.X > 0 && value.Y > 0)
            {
                _size = value;
                Resized?.Invoke();
            }
        }
    }

    /// <summary>The graphics device that draws the window.</summary>
    public string DeviceName { get; internal set; } = "None";

    /// <summary>Copies what the window shows; the image is valid until the next call. Null where painting is quicker: on a graphics card.</summary>
    public Func<SKImage>? CopyFrame
    {
        get;
        set
        {
            field = value;
            StillCopies = value == null ? null : new StillCopies(this);
        }
    }

    /// <summary>Null on a graphics card, which turns and tints pictures as quickly as it copies them.</summary>
    internal StillCopies? StillCopies { get; private set; }

    /// <summary>The live cameras, in the order in which they draw.</summary>
    public IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>The first live camera that is one of a scene.</summary>
    public Camera? MainCamera => _cameras.Find(camera => camera.IsMain);

    /// <summary>The live canvases that lie on the screen or are drawn in an order of their own.</summary>
    internal List<UiCanvas> Canvases { get; } = [];

    /// <summary>The live groups that fill the screen; the one that was shown last is the last.</summary>
    internal List<CanvasGroup> Covers { get; } = [];

    /// <summary>The live images that were enabled or got another picture since the last drawing.</summary>
    internal HashSet<Image> ChangedImages { get; } = [];

    /// <summary>The puppets that have come since the last draw. In the world these include hidden ones, which will probably be shown soon.</summary>
    internal HashSet<Puppet> NewPuppets { get; } = [];

    /// <summary>Starts decoding the pictures that the object would show if it were active, so that its first frame is not late.</summary>
    public void Announce(SceneObject view)
    {
        foreach (var component in view.Components)
        {
            switch (component)
            {
                case Image image:
                    image.Picture?.Prepare(isUrgent: false);
                    break;
                case PuppetImage { Puppet: { } puppet }:
                    puppet.Prepare(isUrgent: false);
                    break;
            }
        }

        foreach (var child in view.Children)
        {
            if (child.IsActive)
            {
                Announce(child);
            }
        }
    }

    internal void Add(Camera camera)
    {
        var index = _cameras.FindIndex(other => other.Order > camera.Order);
        _cameras.Insert(index < 0 ? _cameras.Count : index, camera);
    }

    internal void Remove(Camera camera) => _cameras.Remove(camera);
}
