using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Marks the button that opens the list of all moneys. It has no behaviour.</summary>
public sealed class ResourceLayerWidget : Component
{
    public ButtonTooltipCreator? ButtonTooltip { get; init; }
}
