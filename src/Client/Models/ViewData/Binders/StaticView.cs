using Client.Framework.Resources;
using Engine.Canvas;
using Systems.ViewElements;

namespace Client.Models;

/// <summary>
/// Shows the title, description and icon of a design record. A view holds the binder for its kind of record in a field, and the
/// template names the widgets; any of them may be left out.
/// </summary>
public abstract class StaticView
{
    private readonly BaseLocaleElement? _title = null;
    private readonly BaseLocaleElement? _description = null;
    private readonly Image? _icon = null;
    private readonly ResourceType _iconType = ResourceType.Default;

    protected void Show(string? title, string? description, string? artId, bool needIcon = true)
    {
        ShowTexts(description, title);
        ItemViewUtility.SetValue(_icon, artId, _iconType, needIcon);
    }

    protected void ShowTexts(string? description, params object?[] titleArgs)
    {
        ItemViewUtility.SetValue(_title, titleArgs);
        ItemViewUtility.SetValue(_description, description ?? "");
    }

    protected void ShowIcon(string? artId) => ItemViewUtility.SetValue(_icon, artId, _iconType);
}
