using System.Numerics;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Widgets;

/// <summary>Moves an <see cref="OptimizedScrollView"/> by dragging and by the wheel, and tells drags from taps.</summary>
public sealed class SimpleOptimizedScrollViewController : Component, IPointerDown, IDrag, IPointerUp, IPointerExit, IWheel
{
    private const float RowsPerNotch = 0.5f;

    private readonly OptimizedScrollView _scrollView = null!;

    /// <summary>Rows per pixel.</summary>
    private readonly float _touchDragSensitivity = 0.005f;

    /// <summary>Pixels that the pointer must move before it drags.</summary>
    private readonly float _maxDeltaForDrag = 50;
    private bool _isPressed;
    private bool _isDragging;

    public TemplateEvent<bool> IsDrag { get; } = new();

    public TemplateEvent<PointerData> PointerDown { get; } = new();

    /// <summary>Raised for a tap, not after a drag.</summary>
    public TemplateEvent<PointerData> PointerUp { get; } = new();

    public void OnPointerDown(PointerData pointer)
    {
        _isPressed = true;
        _isDragging = false;
        PointerDown.Invoke(pointer);
    }

    public void OnDrag(PointerData pointer)
    {
        if (!_isDragging && Vector2.Distance(pointer.Position, pointer.PressPosition) >= _maxDeltaForDrag)
        {
            _isDragging = true;
            IsDrag.Invoke(true);
        }

        if (_isDragging)
        {
            // Pixels count downwards, and dragging upwards advances the list.
            _scrollView.Offset -= pointer.Delta.Y * _touchDragSensitivity;
        }
    }

    public void OnPointerUp(PointerData pointer)
    {
        if (_isDragging)
        {
            IsDrag.Invoke(false);
        }
        else if (_isPressed)
        {
            PointerUp.Invoke(pointer);
        }

        _isPressed = false;
        _isDragging = false;
    }

    public void OnPointerExit(PointerData pointer) => OnPointerUp(pointer);

    public bool OnWheel(Vector2 notches)
    {
        _scrollView.Offset -= notches.Y * RowsPerNotch;
        return true;
    }
}
