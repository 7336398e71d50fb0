using System.Numerics;
using Client.Explorer;
using Client.Framework.Windows;
using Client.Hud;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Recognises four gestures: a tap or a long touch on a scene object, a swipe over empty ground, and a press at a screen edge.</summary>
public sealed class InputController : IInputController, IInputHandler, IActivationListener, IDisposable
{
    private readonly List<IMovable> _movables = [];
    private readonly List<ITap> _taps = [];
    private readonly List<ILongTouchable> _longTouchables = [];
    private readonly List<UiCanvas> _uiCanvases = [];

    /// <summary>What the current press has hit, topmost first.</summary>
    private readonly List<SceneObject> _hits = [];

    private Camera _camera = null!;
    private IInputProvider? _provider;
    private Routine? _longTouchWait;
    private Vector2 _downPosition;
    private double _downTime;
    private bool _checkSwipe;
    private bool _isDisabled;

    /// <summary>The current press began while the team could not walk, as during the fade into a room.</summary>
    private bool _isPressEarly;

    /// <summary>What the first of several quick clicks hit; the others count only for that.</summary>
    private SceneObject? _firstHit;

    /// <summary>The first of several quick clicks came while a window still covered the stage, and hit nothing there.</summary>
    private bool _isFirstTooEarly;

    private float _longTouchSeconds = 0.5f;
    private float _swipeShare = 0.1f;
    private float _edgeShare = 0.1f;

    /// <summary>The values are used as factors of x.</summary>
    public enum DirectionType
    {
        None = 0,
        Left = -1,
        Right = 1,
    }

    private GameLoop Loop => _camera.Object.Loop;

    /// <summary>
    /// Whether the press counts only for what the first of several quick clicks hit. In a fight it does so only after a click on a control:
    /// the click that began the fight must not hold back the blows.
    /// </summary>
    private bool IsForFirstHit => _provider!.IsRepeatedPress && !_isFirstTooEarly
        && (Loop.Input.HasBegunOnControl || IIC.Find<IExplorerData>() is not { IsBattle: true });

    public void Initialize(Camera? camera = null)
    {
        _provider = IIC.Get<IInputProvider>();
        _provider.Initialize();
        _provider.Subscribe(this);

        var storage = IIC.Get<IRuntimeDataStorage>();
        _camera = camera ?? storage.Get<Camera>();
        storage.Get<SceneObject>(Constants.UIRoot)?.GetAllInChildren(_uiCanvases, includeInactive: true);
        IIC.Find<IActivationProvider>()?.RegisterListener(this);
        if (IIC.Find<IExplorerData>()?.Game is { } settings)
        {
            _swipeShare = settings.SwipeThreshold;
            _longTouchSeconds = settings.LongTouchTime;
            _edgeShare = settings.MotionScreenBoard;
        }

        _isDisabled = false;
        LogicController.I.RegisterIDisposable(this);
    }

    public void RegisterIMovable(IMovable movable) => _movables.AddContains(movable);

    public void UnregisterIMovable(IMovable movable) => _movables.Remove(movable);

    public void RegisterITap(ITap tap) => _taps.AddContains(tap);

    public void UnregisterITap(ITap tap) => _taps.Remove(tap);

    public void RegisterILongTouchable(ILongTouchable touchable) => _longTouchables.AddContains(touchable);

    public void UnregisterILongTouchable(ILongTouchable touchable) => _longTouchables.Remove(touchable);

    public void HandleEvent(InputEventType eventType, Vector2 position)
    {
        if (eventType == InputEventType.Down && !_provider!.IsRepeatedPress)
        {
            _isFirstTooEarly = (_isDisabled || IsBlocked(position)) && !Loop.Input.HasBegunOnControl;
        }

        if (_isDisabled)
        {
            return;
        }

        switch (eventType)
        {
            case InputEventType.Down:
                Press(position);
                break;
            case InputEventType.Hold when _isPressEarly && EdgeAt(position) != DirectionType.None:
                Press(position);
                break;
            case InputEventType.Hold when _checkSwipe:
                Swipe(position.X - _downPosition.X);
                break;
            case InputEventType.Up:
                Release();
                break;
        }
    }

    public DirectionType EdgeAt(Vector2 position)
    {
        var x = _camera.ScreenToViewport(position).X;
        return _movables.Count == 0 ? DirectionType.None
            : x < _edgeShare ? DirectionType.Left
            : x > 1 - _edgeShare ? DirectionType.Right : DirectionType.None;
    }

    public SceneObject? TargetAt(Vector2 position) => HitsAt(position).FirstOrDefault(hit => FindTap(hit) != null);

    public void SetStateActivation(ActivationState state)
    {
        _isDisabled = state is ActivationState.ShowGui or ActivationState.ShowCutScene;
        if (_isDisabled)
        {
            // The release will not arrive, and the click that closes the window must not finish this press.
            ForgetPress();
            _firstHit = null;
            Move(DirectionType.None);
        }
    }

    public void Dispose()
    {
        _isDisabled = true;
        IIC.Find<IActivationProvider>()?.UnregisteListener(this);
        ForgetPress();
        _taps.Clear();
        _longTouchables.Clear();
        _movables.Clear();
        _provider?.Unsubscribe(this);
    }

    private void Press(Vector2 position)
    {
        ForgetPress();
        _isPressEarly = _movables.Count == 0;
        if (IsOnInterface(position))
        {
            _firstHit = null;
            return;
        }

        if (EdgeAt(position) is not DirectionType.None and var edge)
        {
            Move(edge);
            return;
        }

        _downTime = Loop.Time.RealSeconds;
        _downPosition = position;
        FindHits(position);
        _checkSwipe = _hits.Count == 0;
        if (!_checkSwipe)
        {
            _longTouchWait = Loop.Start(WaitForLongTouch());
        }
    }

    private void FindHits(Vector2 position)
    {
        _hits.AddRange(HitsAt(position));
        if (IsForFirstHit)
        {
            // The first click may have used what lay in front, or closed a window.
            _hits.RemoveAll(hit => hit != _firstHit);
        }
        else
        {
            _firstHit = _hits.FirstOrDefault();
            _isFirstTooEarly = false;
        }
    }

    /// <summary>What takes taps or touches there, topmost first. Contact areas are invisible and take none, so they count as empty ground.</summary>
    private IEnumerable<SceneObject> HitsAt(Vector2 position) => Loop.Contacts.At(_camera.ScreenToWorld(position).AsVector2())
        .Select(collider => collider.Object)
        .Where(hit => FindTap(hit) != null || FindTouchable(hit) != null)
        .OrderByDescending(GetSortingOrder);

    private void Swipe(float pixels)
    {
        if (pixels != 0 && Math.Abs(pixels) >= _swipeShare * Loop.Screen.Size.X - 1e-3f)
        {
            Move(pixels > 0 ? DirectionType.Right : DirectionType.Left);
        }
    }

    private void Release()
    {
        var isTap = Loop.Time.RealSeconds - _downTime < _longTouchSeconds && !IsBlocked(_downPosition);
        var tap = isTap ? _hits.Select(FindTap).FirstOrDefault(tap => tap != null) : null;
        var isOnGround = isTap && _checkSwipe;
        ForgetPress();
        tap?.Tap();
        Move(DirectionType.None);
        if (isOnGround)
        {
            // The pier has no HUD and no things.
            IIC.Find<IUIController>()?.PointTheWay();
            IIC.Find<IInteractionControl>()?.PointAtObstacle(_camera.ScreenToWorld(_downPosition).AsVector2());
        }
    }

    private IEnumerator<Wait?> WaitForLongTouch()
    {
        yield return Wait.RealSeconds(_longTouchSeconds);
        _longTouchWait = null;
        _hits.Select(FindTouchable).FirstOrDefault(touchable => touchable != null)?.Touch();
    }

    private void ForgetPress()
    {
        _longTouchWait?.Stop();
        _longTouchWait = null;
        _hits.Clear();
        _checkSwipe = false;
        _isPressEarly = false;
    }

    // Controls outside the HUD count too: a pick-up, or the button of a window that does not take over the stage.
    private bool IsOnInterface(Vector2 position) => IsBlocked(position)
        || _uiCanvases.Exists(canvas => canvas.Raycast(position) != null) || Loop.Input.HitAt(position)?.GetInParents<Selectable>() != null;

    private bool IsBlocked(Vector2 position) => Loop.Input.HitAt(position) is { } hit && WindowLayers.BlocksStage(hit);

    private void Move(DirectionType direction) => _movables.SafeForEach(movable => movable.Move(direction));

    private int GetSortingOrder(SceneObject hit) => FindTap(hit)?.GetSortingOrder() ?? int.MaxValue;

    private ITap? FindTap(SceneObject hit) => _taps.Find(tap => tap.GetGameObjectInstance() == hit);

    private ILongTouchable? FindTouchable(SceneObject hit) => _longTouchables.Find(touchable => touchable.GetGameObjectInstance() == hit);
}
