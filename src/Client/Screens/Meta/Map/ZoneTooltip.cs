using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>The content of the tooltip that describes a zone.</summary>
public sealed class ZoneTooltip : BaseTooltip<IZone>
{
    private readonly ZoneStaticView _zone = new();

    protected override void Init(IZone data) => _zone.SetData(data);
}
