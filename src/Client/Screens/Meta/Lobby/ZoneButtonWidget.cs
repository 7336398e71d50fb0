using Client.Framework.Widgets;

namespace Client.Screens.Meta;

/// <summary>Opens one particular zone, wherever the story is.</summary>
public sealed class ZoneButtonWidget : ButtonWidget
{
    private readonly int _zoneId = 0;

    protected override void OnClick() => Model.OpenZone(_zoneId);
}
