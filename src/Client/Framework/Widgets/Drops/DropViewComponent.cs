using Client.Framework.Resources;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A bare icon and amount, with or without a background.</summary>
public sealed class DropViewComponent : Component
{
    private readonly LogicTextComponent _value = null!;
    private readonly Image _icon = null!;
    private readonly Image _fonIcon = null!;
    private readonly Image _noFonImage = null!;
    private readonly StateTransitionContainer? _state = null;

    /// <summary>Shows the icon without a background, whatever <paramref name="enableFon"/> says.</summary>
    public void SetData(int value, string? iconId, bool enableFon)
    {
        _state?.SetState("neitral");
        _noFonImage.Object.SetActive(true);
        _fonIcon.Object.SetActive(false);
        ItemViewUtility.SetValue(_noFonImage, iconId, ResourceType.Default);
        _value.SetAmount(value);
    }

    /// <param name="customFon">Names both the background picture and the visual state.</param>
    public void SetData(int value, string? iconId, string? customFon)
    {
        _noFonImage.Object.SetActive(false);
        _fonIcon.Object.SetActive(true);
        _fonIcon.IsEnabled = !string.IsNullOrEmpty(customFon);
        if (!string.IsNullOrEmpty(customFon))
        {
            ItemViewUtility.SetValue(_fonIcon, customFon, ResourceType.Default);
            _state?.SetState(customFon);
        }

        ItemViewUtility.SetValue(_icon, iconId, ResourceType.Default);
        _value.SetAmount(value);
    }
}

internal static class DropAmount
{
    /// <summary>An amount of 0 hides the label.</summary>
    public static void SetAmount(this LogicTextComponent label, int value)
    {
        label.Object.SetActive(value > 0);
        label.SetArgs(value.ToUIString(postfix: true));
    }
}
