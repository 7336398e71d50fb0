using Engine.Canvas;

namespace Client.Framework.Widgets;

/// <summary>A widget that acts on the click of one button: the one on its own object unless the template names another.</summary>
public abstract class ButtonWidget : BaseWidget
{
    private readonly Button? _click = null;

    protected Button Button => _click ?? Object.Get<Button>()!;

    protected abstract void OnClick();

    protected override void Init()
    {
    }

    protected override void OnCreated() => Button.Click.Add(OnClick);
}

/// <summary>Goes to the hall if <c>isHome</c> is set. Otherwise it does nothing: bind back buttons to the view's <c>Close</c>.</summary>
public sealed class BackWidget : ButtonWidget
{
    private readonly bool _isHome = false;

    public void Back()
    {
        if (_isHome)
        {
            Model.Home();
        }
        else
        {
            Model.Back();
        }
    }

    protected override void OnClick() => Back();
}

/// <summary>Opens a window.</summary>
public sealed class GoToWidget : ButtonWidget
{
    private readonly WindowElement _window = default;

    public void GoTo() => Model.GoTo(_window);

    protected override void Init() => Model.Prepare(_window, Button);

    protected override void OnClick() => GoTo();
}

/// <summary>Shows a warning.</summary>
public sealed class WarnWidget : ButtonWidget
{
    private readonly string _titleLabel = "lobby_btn_achievements_warning_title";
    private readonly string _descriptionLabel = "lobby_btn_achievements_warning_desc";

    protected override void OnClick() => Model.ShowWarning(_titleLabel, _descriptionLabel);
}
