/*
 * Walks and turns a unit and carries it between places. Entering and leaving work out a path for
 * the root and hand it to RunTo, which derives the duration from the distance, marks the battle
 * module as active and plays the walk until arrival. Melee runs go through MoveView, which takes
 * the stored MeleeParameters and shifts the view inside the root, so the root keeps the unit's
 * place meanwhile. RunTo starts its own task, whereas the melee iterators must be run by the
 * caller.
 */
using System.Numerics;
using Client.Explorer;
using Client.Framework.App;
using Client.Scenes;
using CoreGameplay;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using static Client.Scenes.CoroutineTaskManager;
using static Client.Scenes.InputController;

namespace Client.Personages;

/// <summary>Moves a team unit. Runs onto and off the field move its root; a melee run-in moves only its view.</summary>
public class UnitMotionModule(CoroutineTaskManager taskManager, ModuleContainer container) : IMotionModule
{
    private static readonly Vector3 ForwardView = Vector3.Zero;
    private static readonly Vector3 ReverseView = new(0, 180, 0);

    protected readonly ModuleContainer modules = container;

    private readonly IViewModule _view = container.Require<IViewModule>();
    private MeleeParameters? _currentMeleeParameters;

    /// <summary>
    /// Read at each use, so the bounds follow the camera.
    /// </summary>
    private static Box CameraBox => IIC.Get<IRuntimeDataStorage>().Get<Camera>()!.OrthographicBounds();

    public virtual void Move(bool value)
    {
        // Starting to walk passes cancel as false, stopping passes it as true. In battle there is
        // no explorer module and the call is skipped.
        modules.Get<IExplorerModule>()?.DowntimeAction(cancel: !value);
        Animate(value);
    }

    public virtual void TurnAround(DirectionType direction)
    {
        // None keeps the present facing.
        if (direction != DirectionType.None)
        {
            _view.ContainerEulerAngles = direction == DirectionType.Right ? ForwardView : ReverseView;
        }
    }

    public virtual void MoveToPosition(Action? callback = null)
    {
        LogUtility.Trace("<MoveToPosition>", LogSystemType.Personage_MotionModule);
        // The place must be saved before the next line moves the root off the screen, because
        // RunTo needs it as the end of the path.
        var place = _view.ContainerPosition;
        _view.ContainerPosition = Offscreen(DirectionType.Left);
        RunTo(place, callback);
    }

    public virtual void MoveFromPosition(Action? callback = null)
    {
        LogUtility.Trace("<MoveFromPosition>", LogSystemType.Personage_MotionModule);
        // The unit leaves against the team's orientation. The negation relies on Left and Right
        // having opposite numeric values.
        var away = (DirectionType)(-(int)IIC.Get<IUnitsControl>().Orientation);
        TurnAround(away);
        RunTo(Offscreen(away), callback);
    }

    public virtual void SetMotionMeleeParameters(MeleeParameters? meleeParameters) => _currentMeleeParameters = meleeParameters;

    public virtual MeleeParameters? GetMotionMeleeParameter() => _currentMeleeParameters;

    public virtual IEnumerator<Wait?> MoveFromTarget(float time) =>
        MoveView(nameof(MoveFromTarget), time, melee => (melee.SourcePosition, melee.SourceSortingLayer, melee.SourceSortingOrder));

    public virtual IEnumerator<Wait?> MoveToTarget(float time) =>
        MoveView(nameof(MoveToTarget), time, melee => (melee.TargetPosition, melee.TargetSortingLayer, melee.TargetSortingOrder));

    private IEnumerator<Wait?> MoveView(string operation, float time, Func<MeleeParameters, (Vector3 Position, int Layer, int Order)> destination)
    {
        LogUtility.Trace($"<{operation}> [{time}]", LogSystemType.Personage_MotionModule);
        if (_currentMeleeParameters == null)
        {
            ErrorUtility.Error(
                "[Unit/MotionModule]: The ability settings indicate the StartMove and StopMove events for a melee attack, "
                + $"but the ability is processed as a range attack [{operation}: currentMeleeParameters == null]",
                LogSystemType.Default);
            yield break;
        }

        // Read once at the start, so a later change of the stored parameters does not redirect a
        // run under way.
        var (end, layer, order) = destination(_currentMeleeParameters);
        // The run starts from the view's present position, so the way back begins wherever the
        // run-in left the view.
        yield return Wait.For(TweenUtils.Move(_view.ViewPosition, end, time, (position, progress) =>
        {
            // The view can become invalid before the run ends; the step is then skipped.
            if (!_view.ValidateView())
            {
                return;
            }

            _view.ViewPosition = position;
            if (progress >= 0.5f)
            {
                _view.SortingLayer = layer;
                _view.SortingOrder = order;
            }
        }));
    }

    /// <summary>Returns the root's local position one figure's width beyond that edge of the screen.</summary>
    private Vector3 Offscreen(DirectionType side)
    {
        var width = _view.Bounds.Size.X;
        // With the camera's left edge at -10 and a width of 2, Left gives world x -12; a root at
        // world x -3 is then shifted by -9. Any side other than Left and Right gives a shift of 0.
        var worldX = side switch
        {
            DirectionType.Left => CameraBox.Min.X - width,
            DirectionType.Right => CameraBox.Max.X + width,
            _ => _view.WorldContainerPosition.X,
        };
        return _view.ContainerPosition + new Vector3(worldX - _view.WorldContainerPosition.X, 0, 0);
    }

    private void RunTo(Vector3 end, Action? callback)
    {
        var start = _view.ContainerPosition;
        // The speed is constant, so the time grows with the distance: 12 units at a speed of 6
        // take 2 seconds.
        var seconds = Vector3.Distance(start, end) / IIC.Get<IExplorerData>().Game.AnimRunSpeed;
        modules.Get<IBattleModule>()?.ActiveAction(true);
        Animate(true);
        taskManager.AddTask(TweenUtils.Move(start, end, seconds, (position, _) => _view.ContainerPosition = position), Arrive, Priority.RunOutQueue);

        // The callback runs while the battle module is still marked as active. The module is
        // looked up again afterwards, so if the callback has replaced or removed it, the old one
        // is not called.
        void Arrive()
        {
            Animate(false);
            callback?.Invoke();
            modules.Get<IBattleModule>()?.ActiveAction(false);
        }
    }

    private void Animate(bool isWalking)
    {
        // Without an animator the arguments are not evaluated, so the effect module is required
        // only when there is an animator to raise events for it.
        modules.Get<IUnitAnimator>()?.Motion(isWalking, modules.Require<IEffectModule>().Play);
        modules.Get<IFamiliarModule>()?.Motion(isWalking);
    }
}
