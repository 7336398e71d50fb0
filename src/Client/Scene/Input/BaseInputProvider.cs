using System.Numerics;
using Engine.Input;

namespace Client.Scenes;

/// <summary>Collects what the primary button does, and reports it to the handlers once per frame.</summary>
public abstract class BaseInputProvider : IInputProvider, IUpdate, IDisposable
{
    private readonly List<IInputHandler> _inputHandlers = [];
    private readonly List<(InputEventType Type, Vector2 Position, bool IsRepeated)> _changes = [];
    private PlayerInput _input = null!;
    private bool _isDown;
    private Vector2 _lastPosition;

    public bool IsRepeatedPress { get; private set; }

    public virtual void Initialize()
    {
        _input = LogicController.I.Loop.Input;
        _input.Unused -= OnInput;
        _input.Unused += OnInput;
        LogicController.I.RegisterIUpdate(this);
        LogicController.I.RegisterIDisposable(this);
    }

    public void Subscribe(IInputHandler handler) => _inputHandlers.AddContains(handler);

    public void Unsubscribe(IInputHandler handler) => _inputHandlers.Remove(handler);

    public void Update()
    {
        var position = _input.Position;
        if (_changes.Count == 0 && _isDown && ReportsHold(hasMoved: position != _lastPosition))
        {
            Send(InputEventType.Hold, position);
        }

        _lastPosition = position;
        // A fast click begins and ends within one frame, and both halves must arrive.
        foreach (var change in _changes)
        {
            IsRepeatedPress = change.IsRepeated;
            Send(change.Type, change.Position);
        }

        _changes.Clear();
    }

    public void Dispose() => _input.Unused -= OnInput;

    /// <summary>Whether a frame in which the button stays down is reported as <see cref="InputEventType.Hold"/>.</summary>
    protected abstract bool ReportsHold(bool hasMoved);

    private void OnInput(InputEvent input)
    {
        var isDown = input switch
        {
            PointerPressed { Button: PointerButton.Primary } => true,
            PointerReleased { Button: PointerButton.Primary } or FocusChanged { HasFocus: false } => false,
            _ => _isDown,
        };
        if (isDown != _isDown)
        {
            _isDown = isDown;
            _changes.Add((isDown ? InputEventType.Down : InputEventType.Up, _input.Position, _input.IsRepeatedClick));
        }
    }

    private void Send(InputEventType type, Vector2 position)
    {
        for (var index = 0; index < _inputHandlers.Count; index++)
        {
            _inputHandlers[index].HandleEvent(type, position);
        }
    }
}

/// <summary>Treats the pointer as a finger: it holds only while it rests.</summary>
public sealed class TouchInputProvider : BaseInputProvider
{
    protected override bool ReportsHold(bool hasMoved) => !hasMoved;
}

/// <summary>Reports a hold in every frame in which the button is down.</summary>
public sealed class MouseInputProvider : BaseInputProvider
{
    protected override bool ReportsHold(bool hasMoved) => true;
}
