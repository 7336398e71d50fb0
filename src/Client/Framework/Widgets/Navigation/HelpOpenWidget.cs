using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Switches all <see cref="HelpWidget"/> markers on and off. While they are on, any click explains the next one.</summary>
public sealed class HelpOpenWidget : BaseWidget
{
    private readonly Button _open = null!;
    private readonly Button _close = null!;
    private readonly SceneObject? _fade = null;

    /// <summary>The markers in the order in which they are explained.</summary>
    private readonly List<SceneObject> _marks = [];
    private int _next;

    /// <summary>Opens the bubble after the one that was opened last. After the last one, help ends.</summary>
    public void ShowNext()
    {
        if (_next < _marks.Count)
        {
            _marks[_next++].Get<TooltipCreator>()!.OnButtonClick();
        }
        else
        {
            ChangeToggle(false);
        }
    }

    public void ChangeToggle(bool value)
    {
        _next = 0;
        _open.Object.SetActive(!value);
        _close.Object.SetActive(value);
        _fade?.SetActive(value);
        Model.SetOpenHelp(value);
    }

    protected override void Init() => ChangeToggle(false);

    protected override void OnCreated()
    {
        _open.Click.Add(() => ChangeToggle(true));
        _close.Click.Add(() => ChangeToggle(false));
        foreach (var (index, mark) in _marks.Index())
        {
            mark.Get<Button>()!.Click.Add(() => _next = index + 1);
            mark.Get<TooltipCreator>()!.OnTooltipHide += (_, _) => Continue(mark);
        }
    }

    /// <summary>A click on the marker of the open bubble only closes the bubble, so the next one opens from here.</summary>
    private void Continue(SceneObject mark)
    {
        var area = (RectTransform)mark.Transform;
        if (area.Box.Contains(UiCanvas.ToLocal(area, Object.Loop.Input.Position)))
        {
            ShowNext();
        }
    }
}
