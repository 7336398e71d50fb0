using Client.Framework.Resources;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Client.Framework.Widgets;

/// <summary>One value with its icon, name and upgrade. The template may leave out any part.</summary>
public sealed class StatViewComponent : Component
{
    private readonly LogicTextComponent? _title = null;
    private readonly LogicTextComponent? _description = null;
    private readonly LogicTextComponent? _value = null;
    private readonly LogicTextComponent? _upgrade = null;
    private readonly SceneObject? _upgradeContainer = null;
    private readonly Image? _icon = null;
    private readonly ResourceType _iconType = ResourceType.Default;

    /// <summary>The colour of a value that the player cannot afford; the default reads on dark ground.</summary>
    private readonly SKColor _shortColor = new(0xFF, 0x9A, 0x8C);

    /// <summary>Shown behind such a value.</summary>
    private readonly SceneObject? _shortMark = null;

    public StatViewComponent SetData(string? title, string? description, string? iconId)
    {
        _title?.SetArgs(title);
        _description?.SetArgs(description);
        ItemViewUtility.SetValue(_icon, iconId, _iconType);
        return this;
    }

    public StatViewComponent SetValue(object? value, bool isNoAvalable = false)
    {
        _value?.SetArgs(value);
        _value?.SetColor(isNoAvalable ? _shortColor : null);
        _shortMark?.SetActive(isNoAvalable);
        return this;
    }

    /// <summary>Shows the size of the change; one below 1 is hidden.</summary>
    public StatViewComponent SetUpgrade(float value)
    {
        var change = MathF.Abs(value);
        _upgrade?.SetArgs(change >= 1 ? change : "");
        _upgradeContainer?.SetActive(change >= 1);
        return this;
    }
}
