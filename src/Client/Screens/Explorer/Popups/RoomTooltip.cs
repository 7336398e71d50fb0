using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>Tells about the current room.</summary>
public sealed class RoomTooltip : BaseTooltip<IRoom>
{
    private readonly RoomStaticView _room = new();

    protected override void Init(IRoom data) => _room.SetData(data);
}
