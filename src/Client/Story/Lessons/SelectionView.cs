using System.Numerics;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Engine.Assets;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Systems.Contracts;

namespace Client.Story;

/// <summary>The overlay of a lesson. It darkens the screen and blocks everything but the framed control.</summary>
public sealed class SelectionView : Component, IInjecteble
{
    /// <summary>A click that was still meant for the previous screen must not end the lesson.</summary>
    private const float AppearSeconds = 0.3f;
    private const float ControlTimeoutSeconds = 3;

    private readonly SelectionElementView _element = null!;
    private readonly PivotData[] _data = [];
    private readonly StateTransitionContainer _state = null!;
    private readonly CanvasGroup _group = null!;
    private IResourceService _resources = null!;
    private ICutSceneTutorial _step = null!;
    private IControlId? _control;
    private Action? _callback;
    private Routine? _delay;

    /// <summary>True while the step waits for its control to appear.</summary>
    public bool IsWait => _delay is { IsRunning: true };

    [Inject]
    public void Init(IResourceService service) => _resources = service;

    public void SetData(ICutSceneTutorial tutorial, Action callback)
    {
        HoldInput();
        _step = tutorial;
        _callback = callback;
        foreach (var place in _data)
        {
            place.Item.Object.SetActive(place.Type == tutorial.SpeakerPosition);
            if (place.Type == tutorial.SpeakerPosition)
            {
                place.Item.SetData(_resources.GetSync<Picture>(tutorial.IconOrvanId), tutorial.Phrase, tutorial.Mode);
            }
        }

        _state.SetState(string.IsNullOrEmpty(tutorial.ControlId) ? "NoControl" : "Waiting").SetState(tutorial.Mode);
    }

    /// <summary>Shows nothing, but keeps clicks from the windows beneath.</summary>
    public void HoldInput()
    {
        _callback = null;
        _control = null;
        _delay?.Stop();
        _group.Alpha = 0;
        _group.Interactable = false;
        Object.SetActive(true);
        Object.Loop.Input.Focus(null);
    }

    /// <summary>Frames a control and scrolls it into view.</summary>
    public void SetControl(IControlId control)
    {
        if (control == _control)
        {
            return;
        }

        _control = control;
        _delay?.Stop();
        _state.SetState("Control");
        _element.SetData(_step.Mode, control.ArrowPositionIndex, Callback);
        _element.ActsOnPress = control.ActsOnPress;
        _element.Held = control.GetHoldAction();
        if (control.Target is RectTransform rect)
        {
            rect.Object.GetInParents<ScrollView>()?.ScrollTo(rect);
        }
    }

    /// <summary>Hides the frame and waits three seconds for <see cref="SetControl"/>; after that the step is skipped with an error.</summary>
    public void SetDelay()
    {
        if (!IsWait)
        {
            _control = null;
            _state.SetState("Waiting");
            _delay = Object.Loop.Start(SkipAfterTimeout(), Object);
        }
    }

    /// <summary>Performs the action of the framed control, then ends the step.</summary>
    public void Callback()
    {
        _control?.GetAction()?.Invoke();
        MissClick();
    }

    /// <summary>Ends the step without any action.</summary>
    public void MissClick()
    {
        var callback = _callback;
        HoldInput();
        callback?.Invoke();
    }

    protected override void OnLateUpdate()
    {
        if (_callback == null)
        {
            return;
        }

        _group.Alpha = Math.Min(1, _group.Alpha + (Object.Loop.Time.RealDelta / AppearSeconds));
        _group.Interactable = _group.Alpha >= 1;
        if (_control is null or { Target.Object.IsDestroyed: true })
        {
            return;
        }

        // Kept on screen, so that a control outside of it cannot trap the player.
        var canvas = Object.GetInParents<UiCanvas>()!.Root;
        var box = BoxOf(_control, canvas);
        var size = Vector2.Min(box.Size, canvas.Rect.Size);
        _element.Place(new Box(Vector2.Clamp(box.Min, Vector2.Zero, canvas.Rect.Size - size), size));
    }

    private IEnumerator<Wait?> SkipAfterTimeout()
    {
        yield return Wait.Seconds(ControlTimeoutSeconds);
        ErrorUtility.Error($"No control id = {_step.ControlId} for tutorial id. Skip", LogSystemType.Default);
        MissClick();
    }

    private Box BoxOf(IControlId control, UiCanvas canvas)
    {
        if (control.Target is RectTransform rect)
        {
            return PlacementUtility.GetBox(rect, canvas);
        }

        var screen = Object.Loop.Screen;
        var camera = screen.MainCamera ?? screen.Cameras[^1];
        var size = control.Size * canvas.Rect.Height / camera.ViewSize.Y;
        return new Box((camera.WorldToViewport(control.Position) * canvas.Rect.Size) - (size / 2), size);
    }

    /// <summary>The speaker view for one position on the screen.</summary>
    public sealed class PivotData
    {
        public SpeakerPositionType Type { get; init; }

        public SelectionIconView Item { get; init; } = null!;
    }
}
