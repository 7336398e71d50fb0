using Client.Framework.App;
using Client.Models;
using Engine.Text;
using RiziVuder.Logic.Static;
using SkiaSharp;

namespace Client.Framework.Widgets;

/// <summary>The label of all views. A template adds it to any label that a field of this type refers to.</summary>
public sealed class LogicTextComponent : CommonTextComponent
{
    private ViewDataHandler? _handler;
    private SKColor? _templateColor;

    protected override bool HasTexts => _handler != null;

    [Inject]
    public void Init(ViewDataHandler handler)
    {
        // Views are injected before every show; a label keeps what it shows.
        if (_handler != handler)
        {
            _handler = handler;
            InitInternal();
        }
    }

    /// <summary>Null returns to the colour of the template.</summary>
    public override void SetColor(SKColor? color)
    {
        _templateColor ??= TextLabel.Color;
        TextLabel.Color = color ?? _templateColor.Value;
    }

    /// <summary>Shows a duration in its two or three largest units.</summary>
    public void SetTimeValue(int leftTime)
    {
        if (DurationText.Format(leftTime, label => GetText(label)?.Text) is { } duration)
        {
            SetArgs(duration);
        }
    }

    protected override IUIText? GetText(string id) => _handler?.GetText(id);

    protected override Font? GetFont(string font) => null;

    // Read before a disabled button can grey the label out.
    protected override void OnCreated() => _templateColor ??= TextLabel.Color;
}
