/*
 * Switches a set of rectangles between a configured placement and the one they had before. The
 * transition goes through the entries, and RectData.Apply picks the values by direction. The
 * changes are made in one go, so the callback is called before Execute returns.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Loop;

namespace Client.Framework.Windows.States;

/// <summary>Moves rectangles, and restores the placement they had on the first run when the state is left.</summary>
public sealed class SetRectTransformTransitionData : BasicTransitionData<SetRectTransformTransition, SetRectTransformTransitionData>
{
    public List<RectData> Rects { get; } = [];

    public sealed class RectData
    {
        private bool _isSaved;

        public RectTransform? Transform { get; set; }

        public Vector2 SizeDelta { get; set; }

        public Vector2 Position { get; set; }

        public Vector2 Pivot { get; set; } = new(0.5f);

        public Vector2 AnchorMin { get; set; } = new(0.5f);

        public Vector2 AnchorMax { get; set; } = new(0.5f);

        public Vector2 BackAnchorMin { get; private set; }

        public Vector2 BackAnchorMax { get; private set; }

        public Vector2 BackUpSize { get; private set; }

        public Vector2 BackPivot { get; private set; }

        public Vector2 BackPosition { get; private set; }

        internal void Apply(RectTransform rect, bool isActive)
        {
            // The backup is taken once, before the first write, whichever direction comes first.
            // Taking it again on a later entry could store the configured placement as the one to
            // restore. If the first run is a leave, the values just read are written back.
            if (!_isSaved)
            {
                (BackPosition, BackPivot, BackUpSize) = (rect.AnchoredPosition, rect.Pivot, rect.SizeDelta);
                (BackAnchorMin, BackAnchorMax, _isSaved) = (rect.AnchorMin, rect.AnchorMax, true);
            }

            rect.Pivot = isActive ? Pivot : BackPivot;
            rect.AnchorMax = isActive ? AnchorMax : BackAnchorMax;
            rect.AnchorMin = isActive ? AnchorMin : BackAnchorMin;
            // With a width of 100 at first and 200 configured, entering sets 200 and leaving sets
            // 100, however often the state changes.
            rect.SizeDelta = isActive ? SizeDelta : BackUpSize;
            rect.AnchoredPosition = isActive ? Position : BackPosition;
        }
    }
}

public sealed class SetRectTransformTransition : DirectedTransition<SetRectTransformTransitionData>
{
    public override void Execute(Action? callback)
    {
        foreach (var rect in Data.Rects)
        {
            // An entry without a transform is skipped; the others are still placed and the
            // callback still runs.
            if (rect.Transform == null)
            {
                EngineLog.Warning("No Transform in SetRectTransformTransition");
                continue;
            }

            rect.Apply(rect.Transform, _isActive);
        }

        callback?.Invoke();
    }
}
