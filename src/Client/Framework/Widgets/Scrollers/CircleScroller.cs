using Client.Framework.Windows.States;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A wheel that turns step by step. The visual states "Top" and "Down" each turn its container by one step.</summary>
public sealed class CircleScroller : Component
{
    private readonly SwipeDetector _swipe = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly Transform _gachaContainer = null!;
    private int _count;
    private int _version;
    private bool _isTurning;
    private Action<int>? _callback;

    public int CurrentIndex { get; private set; }

    /// <param name="callback">Gets the new index after each step.</param>
    public void Init(int count, int startIndex, Action<int>? callback)
    {
        _version++;
        _isTurning = false;
        _count = count;
        _callback = callback;
        CurrentIndex = startIndex;
        _gachaContainer.LocalEulerAngles = default;
        _state.Transform.LocalEulerAngles = default;
        for (var step = 0; step < startIndex; step++)
        {
            _state.SetState("Top", null, force: true);
            KeepTurn();
        }
    }

    /// <summary>Ignored at the ends of the wheel and while it turns.</summary>
    public void Step(bool isForward)
    {
        var index = CurrentIndex + (isForward ? 1 : -1);
        if (_isTurning || index < 0 || index >= _count)
        {
            return;
        }

        var version = _version;
        _isTurning = true;
        _state.SetState(isForward ? "Top" : "Down", () =>
        {
            if (version == _version && !IsDestroyed)
            {
                _isTurning = false;
                KeepTurn();
                CurrentIndex = index;
                _callback?.Invoke(index);
            }
        });
    }

    protected override void OnCreated() => _swipe.OnSwipeStep += Step;

    protected override void OnDestroyed() => _swipe.OnSwipeStep -= Step;

    // Moves the step's rotation to the outer object, so that the next step starts from zero.
    private void KeepTurn()
    {
        _state.Transform.LocalEulerAngles += _gachaContainer.LocalEulerAngles;
        _gachaContainer.LocalEulerAngles = default;
    }
}
