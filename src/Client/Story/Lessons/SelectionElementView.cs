using System.Numerics;
using Client.Framework.App;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>The frame around the control of a lesson, with an arrow beside it.</summary>
public sealed class SelectionElementView : Component
{
    private readonly StateTransitionContainer _state = null!;
    private readonly Button _button = null!;

    /// <summary>Holds the arrow of each mode.</summary>
    private readonly RectTransform _arrow = null!;
    private readonly PositionData[] _arrowPositions = [];
    private Action? _action;

    public void SetData(TutorialType state, int index, Action action)
    {
        if (index < 0 || index >= _arrowPositions.Length)
        {
            ErrorUtility.Error($"index = {index} no in _forcedArrowPositions", LogSystemType.Default);
            index = 0;
        }

        var position = _arrowPositions[index];
        _arrow.AnchorMin = _arrow.AnchorMax = position.Anchor;
        _arrow.LocalEulerAngles = new Vector3(0, 0, position.Rotation);
        _arrow.AnchoredPosition = position.At;
        _action = action;
        _state.SetState(state);
    }

    /// <param name="box">From the lower left corner of the screen.</param>
    public void Place(Box box)
    {
        var rect = (RectTransform)Transform;
        rect.SizeDelta = box.Size;
        rect.AnchoredPosition = box.Min;
    }

    public void Click() => _action?.Invoke();

    protected override void OnCreated() => _button.Click.Add(Click);

    /// <summary>One place of the arrow, which points down at rotation 0.</summary>
    public sealed class PositionData
    {
        /// <summary>A point of the frame, from (0, 0) in its lower left corner to (1, 1).</summary>
        public Vector2 Anchor { get; init; }

        public Vector2 At { get; init; }

        /// <summary>Degrees.</summary>
        public int Rotation { get; init; }
    }
}
