using System.Numerics;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// Saves painting what lies beneath a group that fills the screen. Nothing is drawn under the group's last opaque picture of that size. While a
/// group fades in, what lies beneath is a copy of the last frame without the group.
/// </summary>
internal sealed class Backdrop(Screen screen)
{
    private CanvasGroup? _fading;
    private SceneObject? _cover;
    private SKImage? _copy;
    private bool _isFirstFrame;
    private bool _hasReachedCover;
    private bool _isUnderOthers;

    /// <summary>Whether what is drawn now would be hidden.</summary>
    public bool IsHiding => _cover != null && !_isFirstFrame && !_hasReachedCover;

    /// <summary>Chooses what the next frame leaves out.</summary>
    public void Begin()
    {
        var top = screen.Covers.FindLast(IsPlain);
        var isFadingIn = top is { Alpha: > 0 and < 1 } && top.Alpha >= top.DrawnAlpha;
        foreach (var group in screen.Covers)
        {
            group.DrawnAlpha = group.Alpha;
        }

        if (isFadingIn && screen.CopyFrame != null)
        {
            _cover = FollowFade(top!) ? top!.Object : null;
        }
        else
        {
            ForgetFade();
            _cover = top is { Alpha: >= 1 } ? FindBackground(top.Object, depth: 2) : null;
        }

        _hasReachedCover = false;
    }

    /// <summary>Whether the frame leaves out the object. The painter asks for each in drawing order.</summary>
    public bool Hides(SceneObject one, SKCanvas canvas)
    {
        if (one != _cover)
        {
            return IsHiding && !Contains(one, _cover!);
        }

        _hasReachedCover = true;
        if (_copy != null)
        {
            canvas.Save();
            canvas.ResetMatrix();
            canvas.DrawImage(_copy, 0, 0, SKSamplingOptions.Default);
            canvas.Restore();
        }

        return _isFirstFrame;
    }

    /// <summary>Notes what a copy of this frame would contain.</summary>
    public void OnDrawing(Graphic graphic) => _isUnderOthers |= _isFirstFrame && _hasReachedCover && graphic is not Image { IsBlank: true };

    private static bool Contains(SceneObject one, SceneObject other)
    {
        for (var above = other.Parent; above != null; above = above.Parent)
        {
            if (above == one)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether it is drawn at all, and straight onto the screen, not into the layer of a group or mask around it.</summary>
    private static bool IsPlain(CanvasGroup cover)
    {
        for (var above = cover.Object.Parent; above != null; above = above.Parent)
        {
            if (above.Get<CanvasGroup>() is { IsEnabled: true, Alpha: < 1 } || above.Get<Mask>() is { IsEnabled: true } || above.Get<UiCanvas>() is { IsEnabled: false })
            {
                return false;
            }
        }

        return cover.Object.GetInParents<UiCanvas>()?.Root.Mode == CanvasMode.Screen;
    }

    /// <summary>Returns false if the group has to be drawn over the live picture.</summary>
    private bool FollowFade(CanvasGroup group)
    {
        if (_fading != group)
        {
            // The window has been made in this frame, which is long enough without it.
            ForgetFade();
            (_fading, _isFirstFrame) = (group, true);
            return true;
        }

        if (_isFirstFrame)
        {
            _isFirstFrame = false;
            _copy = _isUnderOthers ? null : screen.CopyFrame!();
        }

        return _copy != null;
    }

    private void ForgetFade()
    {
        _copy?.Dispose();
        (_fading, _copy, _isFirstFrame, _isUnderOthers) = (null, null, false, false);
    }

    /// <summary>Finds the last picture that fills the screen: nothing before it can be seen.</summary>
    private SceneObject? FindBackground(SceneObject one, int depth)
    {
        for (var index = one.Children.Count - 1; index >= 0; index--)
        {
            var child = one.Children[index];
            if (!child.IsActive || child.Transform is not RectTransform rect || child.Get<CanvasGroup>() != null || child.Get<Mask>() != null || child.Get<UiCanvas>() != null)
            {
                continue;
            }

            if (depth > 1 && FindBackground(child, depth - 1) is { } found)
            {
                return found;
            }

            if (child.Get<Image>() is { IsEnabled: true, IsOpaque: true } && CoversScreen(rect))
            {
                return child;
            }
        }

        return null;
    }

    private bool CoversScreen(RectTransform rect)
    {
        const float Tolerance = 0.01f;
        var place = Flat.Of(rect.WorldMatrix) * rect.Object.GetInParents<UiCanvas>()!.ToPixels;
        var corner = Vector2.Transform(rect.Box.Min, place);
        var opposite = Vector2.Transform(rect.Box.Max, place);
        var (min, max) = (Vector2.Min(corner, opposite), Vector2.Max(corner, opposite));
        return place is { M12: 0, M21: 0 } && min.X < Tolerance && min.Y < Tolerance && max.X > screen.Size.X - Tolerance && max.Y > screen.Size.Y - Tolerance;
    }
}
