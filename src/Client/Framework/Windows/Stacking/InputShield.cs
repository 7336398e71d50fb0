using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>
/// Blocks input to a window that is opening or closing, and to everything beneath it. The input lock cannot do this alone:
/// the first of several overlapping changes to finish lifts it.
/// </summary>
public sealed class InputShield : Component
{
    private readonly UiCanvas _canvas = null!;
    private readonly List<(IGuiServiceData Window, GuiProgressData Change, double EndSeconds)> _changes = [];

    /// <summary>Shields the window until the change has finished or timed out.</summary>
    public void Add(IGuiServiceData window, GuiProgressData change, float maxSeconds)
    {
        _changes.Add((window, change, Object.Loop.Time.Seconds + maxSeconds));
        Refresh();
    }

    /// <summary>Drops the finished changes and moves the shield over the topmost window that is still changing.</summary>
    public void Refresh()
    {
        _changes.RemoveAll(one => !one.Change.KeepWaiting || one.EndSeconds <= Object.Loop.Time.Seconds);
        Object.SetActive(_changes.Count > 0);
        if (_changes.Count > 0)
        {
            _canvas.SortingOrder = _changes.Max(one => WindowLayers.Above(one.Window.View?.Object ?? Object.Parent!)) + 1;
        }
    }

    protected override void OnLateUpdate() => Refresh();
}
