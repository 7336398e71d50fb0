using System.Numerics;
using Client.Framework.Widgets;
using Client.Scenes;
using Engine.Animation;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>When the list changes its order, it creates its rows anew. This makes a new row slide over from where its task stood before.</summary>
public sealed class TaskSlide : Component
{
    private const float SlideSeconds = 0.35f;

    private readonly Entrance _entrance = null!;

    /// <summary>The row's look, which moves while the list keeps the row itself in its place.</summary>
    private readonly Transform _look = null!;
    private Vector3 _start;
    private float _elapsedSeconds = float.PositiveInfinity;

    public Vector3 Position => _look.Position;

    public void Begin(Vector3 start)
    {
        _start = start;
        _elapsedSeconds = 0;
        _entrance.Skip();
        Object.GetAllInChildren<ClipPlayer>().ForEach(player => player.Finish());
    }

    /// <summary>For a task that was not listed before: it appears when the others have made room.</summary>
    public void AppearLater() => _entrance.Postpone(SlideSeconds);

    protected override void OnLateUpdate()
    {
        if (_elapsedSeconds >= SlideSeconds)
        {
            return;
        }

        _elapsedSeconds += Object.Loop.Time.Delta;
        _look.Position = Vector3.Lerp(_start, Transform.Position, Easing.Smooth(_elapsedSeconds / SlideSeconds));
    }
}
