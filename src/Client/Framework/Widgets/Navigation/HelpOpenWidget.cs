using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Switches all <see cref="HelpWidget"/> markers on and off.</summary>
public sealed class HelpOpenWidget : BaseWidget
{
    private readonly Button _open = null!;
    private readonly Button _close = null!;
    private readonly SceneObject? _fade = null;

    public void ChangeToggle(bool value)
    {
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
    }
}
