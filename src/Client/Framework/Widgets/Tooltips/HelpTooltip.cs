/*
 * Writes one data record into the labels and button of a tooltip, skipping each part that is null.
 */
using Engine.Canvas;

namespace Client.Framework.Widgets;

/// <param name="Callback">The action of the button.</param>
public sealed record HelpTooltipData(string Title, string? TitleButton = null, Action? Callback = null);

/// <summary>A help text with an optional button.</summary>
public sealed class HelpTooltip : BaseTooltip<HelpTooltipData>
{
    private readonly TextLabel? _title = null;
    private readonly TextLabel? _titleButton = null;
    private readonly Button? _button = null;

    protected override void Init(HelpTooltipData data)
    {
        _title?.Text = data.Title;
        _titleButton?.Text = data.TitleButton ?? "";
        _button?.Object.SetActive(data.Callback != null);
        // Handlers add up, so without this a second Init would also run the callback of the
        // earlier data.
        _button?.Click.RemoveAll();
        _button?.Click.Add(() => data.Callback?.Invoke());
    }
}
