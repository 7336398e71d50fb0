/*
 * Moves a mob by setting its root's local position, in two ways. To enter or leave, it runs the
 * animator's clip as a task and listens to its named events: "StartMove" starts the slide, and
 * other events go to the effect module. For a melee attack, the caller first stores
 * MeleeParameters and then runs the iterators of MoveToTarget and MoveFromTarget, which slide the
 * root and change its sorting halfway.
 */
using System.Numerics;
using Client.Framework.App;
using Client.Hud;
using Client.Scenes;
using Engine.Graphics;
using Engine.Loop;
using static Client.Scenes.CoroutineTaskManager;
using static Client.Scenes.InputController;

namespace Client.Personages;

/// <summary>Moves a mob's root: onto and off the field at the cue of its run clip, and to a melee target and back.</summary>
public class MobMotionModule(CoroutineTaskManager taskManager, ModuleContainer container) : IMotionModule
{
    private static readonly Vector3 ReverseView = new(0, 180, 0);

    private readonly IViewModule _view = container.Require<IViewModule>();
    private MeleeParameters? _currentMeleeParameters;
    /// <summary>
    /// The mob's own place, saved before the root is moved away, so that the entrance knows where
    /// to end.
    /// </summary>
    private Vector3 _storeFormationPosition;

    /// <summary>
    /// Looked up at each use, unlike the view, so a newly registered animator is picked up.
    /// </summary>
    private IMobAnimator Animator => container.Require<IMobAnimator>();

    /// <summary>The root's local position one figure's width beyond the right edge of the screen.</summary>
    private Vector3 Offscreen
    {
        get
        {
            var edge = IIC.Get<IRuntimeDataStorage>().Get<Camera>().View.Max.X;
            // The world distance is added to the local position, which fits as long as the parent
            // is neither scaled nor turned. With the edge at 10, the root at world x 4 and a width
            // of 2, the shift is 8 and the root lands at world x 12.
            return _view.ContainerPosition + new Vector3(edge - _view.WorldContainerPosition.X + _view.Bounds.Size.X, 0, 0);
        }
    }

    /// <summary>
    /// Does nothing here, like TurnAround; a subclass may override either.
    /// </summary>
    public virtual void Move(bool value)
    {
    }

    public virtual void TurnAround(DirectionType direction)
    {
    }

    public virtual void MoveToPosition(Action? callback = null)
    {
        Trace("<MoveToPosition>");
        EnterInPlace(callback);
        // This has to follow EnterInPlace, which saves the present position as the destination. In
        // the opposite order the mob would run to the offscreen point and stay there.
        _view.ContainerPosition = Offscreen;
    }

    public virtual void MoveFromPosition(Action? callback = null)
    {
        Trace("<MoveFromPosition>");
        _view.ContainerEulerAngles = ReverseView;
        container.Get<IPersonageUIModel>()?.Revert();
        // The root stays put until the clip raises "StartMove". The callback belongs to the clip's
        // task, not to the slide.
        taskManager.AddTask(Animator.MoveToPosition(MoveFromPositionEventHandler), callback);
    }

    public virtual void SetMotionMeleeParameters(MeleeParameters? meleeParameters) => _currentMeleeParameters = meleeParameters;

    public virtual MeleeParameters? GetMotionMeleeParameter() => _currentMeleeParameters;

    public virtual IEnumerator<Wait?> MoveFromTarget(float time) =>
        MoveRoot(nameof(MoveFromTarget), time, melee => (melee.SourcePosition, melee.SourceSortingLayer, melee.SourceSortingOrder));

    public virtual IEnumerator<Wait?> MoveToTarget(float time) =>
        MoveRoot(nameof(MoveToTarget), time, melee => (melee.TargetPosition, melee.TargetSortingLayer, melee.TargetSortingOrder));

    /// <summary>Takes the root's present position as the mob's place and plays the entrance, whose "StartMove" leads there.</summary>
    protected void EnterInPlace(Action? callback)
    {
        _storeFormationPosition = _view.ContainerPosition;
        taskManager.AddTask(Animator.MoveToPosition(MoveToPositionEventHandler), callback);
    }

    protected virtual void MoveToPositionEventHandler(string eventName) => HandleRunEvent(eventName, _storeFormationPosition);

    /// <summary>
    /// The end point is worked out when the event arrives, from the camera and the root's position
    /// at that moment.
    /// </summary>
    protected virtual void MoveFromPositionEventHandler(string eventName) => HandleRunEvent(eventName, Offscreen);

    private static void Trace(string message) => LogUtility.Trace(message, LogSystemType.Personage_MotionModule);

    private void HandleRunEvent(string eventName, Vector3 end)
    {
        if (!AbstractPersonage.IsStartMove(eventName))
        {
            container.Get<IEffectModule>()?.Play(eventName);
            return;
        }

        var run = TweenUtils.Move(_view.ContainerPosition, end, Animator.GetMoveToPositionTime(), (position, _) => _view.ContainerPosition = position);
        // The slide runs outside the queue, so it can go along with the clip's task that raised
        // the event instead of waiting behind it.
        taskManager.AddTask(run, Priority.RunOutQueue);
    }

    /// <summary>
    /// Being an iterator, it does nothing until it is first advanced. The parameters are read then
    /// and the destination is copied out, so clearing them during the run does not disturb it.
    /// </summary>
    private IEnumerator<Wait?> MoveRoot(string operation, float time, Func<MeleeParameters, (Vector3 Position, int Layer, int Order)> destination)
    {
        Trace($"<{operation}> [{time}]");
        if (_currentMeleeParameters == null)
        {
            ErrorUtility.Error(
                "[Mob/MotionModule]: The ability settings indicate the StartMove and StopMove events for a melee attack, "
                + $"but the ability is processed as a range attack [{operation}: currentMeleeParameters == null]",
                LogSystemType.Default);
            yield break;
        }

        var (end, layer, order) = destination(_currentMeleeParameters);
        yield return Wait.For(TweenUtils.Move(_view.ContainerPosition, end, time, (position, progress) =>
        {
            // The root can become invalid during the run; the step is then skipped.
            if (!_view.ValidateRoot())
            {
                return;
            }

            _view.ContainerPosition = position;
            // For the first half the mob keeps its old layer and order, and from halfway on it has
            // those of the destination.
            if (progress >= 0.5f)
            {
                _view.SortingLayer = layer;
                _view.SortingOrder = order;
            }
        }));
    }
}
