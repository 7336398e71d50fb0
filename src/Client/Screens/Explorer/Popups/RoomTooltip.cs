using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>Shows the current room's title and description.</summary>
public sealed class RoomTooltip : BaseTooltip<IRoom>
{
    private readonly RoomStaticView _room = new();

    protected override void Init(IRoom data) => _room.SetData(data);
}
