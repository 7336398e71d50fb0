using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>The name, description and picture of a zone.</summary>
public sealed class ZoneItemView : BaseElement
{
    private readonly ZoneStaticView _staticView = new();

    public IZone Static => _staticView.Value;

    public void SetStaticData(int zoneId) => _staticView.SetData(Handler.GetZoneId(zoneId));
}
