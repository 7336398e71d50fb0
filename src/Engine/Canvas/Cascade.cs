using Engine.Loop;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>Reveals the object's children one after another whenever it becomes visible.</summary>
public sealed class Cascade : Component
{
    private const float BetweenSeconds = 0.04f, AppearSeconds = 0.16f;

    private readonly List<CanvasGroup> _groups = [];
    private Routine? _routine;

    protected internal override void OnEnabled()
    {
        foreach (var child in Object.Children)
        {
            // Skip children outside the layout, such as a title, which appear with the frame, and children that have their own fade.
            if (Layout.IsPlaced(child) && child.Get<CanvasGroup>() == null)
            {
                _groups.Add(child.Add(new CanvasGroup { Alpha = 0 }));
            }
        }

        _routine = Object.Loop.Start(Appear(), Object);
    }

    protected internal override void OnDisabled()
    {
        _routine?.Stop();
        End();
    }

    private IEnumerator<Wait?> Appear()
    {
        for (var time = 0f; time < (_groups.Count * BetweenSeconds) + AppearSeconds; time += Object.Loop.Time.RealDelta)
        {
            for (var index = 0; index < _groups.Count; index++)
            {
                _groups[index].Alpha = Math.Clamp((time - (index * BetweenSeconds)) / AppearSeconds, 0, 1);
            }

            yield return Wait.NextFrame;
        }

        End();
    }

    private void End()
    {
        _groups.ForEach(group => group.Destroy());
        _groups.Clear();
    }
}
