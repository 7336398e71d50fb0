/*
 * Drives the speech bubble of one interactive object. Initialize must hand over the widgets first,
 * because the other public methods reach the bubble through them. ShowBubble queues a fade in, a
 * wait and a fade out on one task manager; a new phrase or Hide cancels whatever is still queued
 * there.
 */
using System.Numerics;
using Client.Explorer;
using Client.Hud;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Shows what an interactive object says, and fades it out after a while.</summary>
public sealed class BubbleActivation : Component
{
    private const string TextStyle = "explore_bubble";
    private const float FadeSeconds = 0.5f;

    private readonly CoroutineTaskManager _tasks = new();
    private InteractiveUIData.BubbleUIData _uiData = null!;
    private float? _unturnedX;

    private CanvasGroup Container => _uiData.BubbleContainer;

    public void Initialize(InteractiveUIData.BubbleUIData uiData) => _uiData = uiData;

    /// <summary>Puts the bubble on the side that the object faces.</summary>
    public void Rotate(Vector3 rotation)
    {
        var rect = (RectTransform)Container.Transform;
        // The offset is remembered only once, so repeated turns do not add up: 40 becomes -40 for
        // a turned object and 40 again when Y is 0.
        _unturnedX ??= rect.AnchoredPosition.X;
        _uiData.BubbleBack.LocalEulerAngles = rotation;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = rotation.Y == 0 ? _unturnedX.Value : -_unturnedX.Value };
    }

    /// <summary>A new phrase replaces the one that is shown and restarts its time.</summary>
    public void ShowBubble(string? phrase)
    {
        if (!Object.IsActive)
        {
            return;
        }

        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.ShowBubble);
        UIController.SetTextWithStyle(_uiData.BubbleText, phrase, IIC.Get<IUXData>().GetText(TextStyle));
        Container.Object.SetActive(true);
        _tasks.Cancel();
        // A bubble caught at alpha 0.6 goes on from there, while a full one skips straight to the
        // wait.
        if (Container.Alpha < 1)
        {
            _tasks.AddTask(Fade(Container.Alpha, 1));
        }

        _tasks.AddTask(Wait.Seconds(IIC.Get<IExplorerData>().Game.BubbleShowTime));
        _tasks.AddTask(Fade(1, 0), () => Container.Object.SetActive(false));
    }

    public void Hide()
    {
        _tasks.Cancel();
        // A cancelled fade leaves its alpha where it was, so the next phrase would otherwise start
        // half shown.
        Container.Alpha = 0;
        Container.Object.SetActive(false);
    }

    private IEnumerator<Wait?> Fade(float from, float to) => TweenUtils.Float(from, to, FadeSeconds, alpha => Container.Alpha = alpha);
}
