/*
 * Draws the turn order as a row of reused icons, with small extra icons for repeated turns, and
 * moves the row between a hidden and a shown position. A refresh pulls both lists from the
 * presenter, refills the icons, recomputes the shown position and slides there unless the player
 * has swiped the strip away. Drag events and refreshes both move the same rectangle through one
 * slide task, so a new slide stops the one before it.
 */
using System.Numerics;
using Client.Explorer;
using Client.Scenes;
using Client.Story;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using StateType = Client.Hud.InitiativePresenter.StateType;

namespace Client.Hud;

public interface IInitiativeView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Fills the strip, and lets the player swipe it out of the way and back.</summary>
public sealed class InitiativeView : IInitiativeView
{
    private const int MaxIcons = 8;
    private const float SlideSeconds = 0.5f, ReturnSeconds = 0.25f;

    private readonly IInitiativePresenter _presenter;
    private readonly UIData.InitiativeData _uiData;
    private readonly List<SceneObject> _icons;
    private readonly List<SceneObject> _repeats = [];
    /// <summary>
    /// The place that the strip has in the layout at construction, read before any slide moves it.
    /// </summary>
    private readonly Vector3 _hiddenPosition;
    private Vector3 _shownPosition;
    /// <summary>
    /// Where the strip rests. It changes only in the callback of a slide, so during a slide it
    /// still holds the old place.
    /// </summary>
    private ContainerState _state = ContainerState.Showed;
    private CoroutineTaskManager.ITask? _slide;
    private bool _isDragged;
    private float _draggedPixels;

    public InitiativeView(IInitiativePresenter presenter, UIData.InitiativeData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        _icons = [.. Enumerable.Range(0, MaxIcons).Select(_ => uiData.IconPrefab.Copy())];
        _icons.ForEach(icon => icon.SetActive(false));
        _hiddenPosition = uiData.Rect.LocalPosition;
        _shownPosition = uiData.TargetPosition.LocalPosition;
        uiData.SwipeEventTrigger.Begin.Add(_ => BeginDrag());
        uiData.SwipeEventTrigger.Drag.Add(Drag);
        uiData.SwipeEventTrigger.End.Add(_ => EndDrag());
        IIC.Get<IExplorerCommands>().SetTutorialControls([new TutorHelper("tutor_order", uiData.Rect, null)]);
    }

    public enum ContainerState { Hidden, Showed }

    /// <summary>
    /// The threshold is a share of the screen's width: 0.1 on a screen 1920 pixels wide asks for a
    /// swipe of 192 pixels.
    /// </summary>
    private float SwipePixels => IIC.Get<IExplorerData>().Game.SwipeThreshold * _uiData.Container.Object.Loop.Screen.Size.X;

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                Refresh();
                break;
            case StateType.Show:
                _uiData.SetActive(true);
                break;
            case StateType.Hide:
                _uiData.SetActive(false);

                // It slides in when it is shown again.
                _slide?.Stop();
                // The resting state is left alone, so a strip that the player swiped away stays
                // away when it is shown again.
                _uiData.Rect.LocalPosition = _hiddenPosition;
                break;
        }
    }

    private void Refresh()
    {
        var queue = _presenter.GetInitiativeQueuePresent();
        foreach (var (index, icon) in _icons.Index())
        {
            icon.SetActive(index < queue.Count);
            if (index < queue.Count)
            {
                Fill(icon, queue[index], isFirst: index == 0);
            }
        }

        // Must run before the width is computed, which sums the icons that this call creates.
        ShowRepeatedTurns();

        // The strip's right end stays in place, so a shorter one begins further right. One that is wider than its lane shrinks.
        var row = _uiData.Container.Object.GetInChildren<Row>(includeInactive: true)!;
        // There is one gap fewer than there are icons, so the spacing that the pitch counts once
        // too often is taken off here.
        var ends = row.Padding.Left + row.Padding.Right - row.Spacing;
        var width = (GetPitch(_icons[0]) * Math.Min(queue.Count, MaxIcons)) + _repeats.Sum(GetPitch) + ends;
        var rightEnd = _uiData.TargetPosition.LocalPosition.X + (GetPitch(_icons[0]) * (MaxIcons - 1)) - row.Spacing + ends;
        // When the strip is too wide, the scale makes its left end fall exactly on the lane's left
        // edge. With a lane from 0, a right end at 500 and a width of 625, the scale is 0.8 and
        // the strip begins at 500 - 500 = 0.
        var scale = Math.Min(1, (rightEnd - _uiData.Rect.ParentRect!.Box.Min.X) / width);
        _uiData.Rect.LocalScale = new Vector3(scale, scale, 1);
        _shownPosition.X = rightEnd - (width * scale);
        if (_state == ContainerState.Showed)
        {
            Slide(ContainerState.Showed, SlideSeconds);
        }

        float GetPitch(SceneObject icon) => ((RectTransform)icon.Transform).Width + row.Spacing;
    }

    private void ShowRepeatedTurns()
    {
        _repeats.ForEach(icon => icon.Destroy());
        _repeats.Clear();
        // A place of eight or more has no icon to stand before, and would be out of range below.
        foreach (var (place, icon, isUnit, id) in _presenter.GetRepeatedTurnsPresent().Where(turn => turn.place < MaxIcons))
        {
            var repeat = _uiData.RepeatPrefab.Copy();
            // With the queue A, B, C and the turns A, B, A, C the second A has place 2, so it goes
            // before the icon of C. The index is read anew for each repeat because earlier ones
            // shift it.
            repeat.SiblingIndex = _icons[place].SiblingIndex;
            Fill(repeat, (icon, isUnit, id), isFirst: false);
            _repeats.Add(repeat);
        }
    }

    private void Fill(SceneObject icon, (Picture? icon, bool isUnit, int id) member, bool isFirst)
    {
        // The first three children are alternatives, of which exactly one is active; the fourth
        // holds the portrait. The prefab must keep this order.
        icon.Children[0].SetActive(!isFirst && !member.isUnit);
        icon.Children[1].SetActive(!isFirst && member.isUnit);
        icon.Children[2].SetActive(isFirst);
        icon.Children[3].ChildImage(0).Picture = member.icon;
        var click = icon.Get<Button>()!.Click;
        // Icons are reused, so without this a click would also report the members shown earlier.
        click.RemoveAll();
        click.Add(() => _presenter.BattleMemberEvent(member.id, member.isUnit));
    }

    private void BeginDrag()
    {
        _slide?.Stop();
        _isDragged = true;
        _draggedPixels = 0;
    }

    private void Drag(PointerData pointer)
    {
        if (!_isDragged)
        {
            return;
        }

        _draggedPixels += pointer.Delta.X;
        if (Math.Abs(_draggedPixels) < SwipePixels)
        {
            var lane = _uiData.Rect.ParentRect!;
            // Both ends of the movement are converted to the lane's units and subtracted, which
            // leaves only the distance.
            var step = UiCanvas.ToLocal(lane, pointer.Position) - UiCanvas.ToLocal(lane, pointer.Position - pointer.Delta);
            _uiData.Rect.AnchoredPosition += step with { Y = 0 };
            return;
        }

        var target = _draggedPixels > 0 ? ContainerState.Hidden : ContainerState.Showed;
        if (target != _state)
        {
            // Ends the drag early, so that its remaining events are ignored and its release does
            // not start a return slide.
            _isDragged = false;
            Slide(target, SlideSeconds);
        }
    }

    private void EndDrag()
    {
        if (_isDragged)
        {
            _isDragged = false;
            Slide(_state, ReturnSeconds);
        }
    }

    private void Slide(ContainerState target, float seconds)
    {
        // Starting from the current position lets an interrupted slide turn round without a jump.
        var from = _uiData.Rect.LocalPosition;
        var to = target == ContainerState.Hidden ? _hiddenPosition : _shownPosition;
        _slide?.Stop();
        _slide = HudTasks.Run(
            TweenUtils.Float(0, 1, seconds, time => _uiData.Rect.LocalPosition = Vector3.Lerp(to, from, MathF.Pow(1 - time, 3))),
            () => _state = target);
    }
}
