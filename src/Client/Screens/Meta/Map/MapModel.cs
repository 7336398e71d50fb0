using Client.Framework.App;
using Client.Framework.Windows;
using RiziVuder.Logic;

namespace Client.Screens.Meta;

/// <summary>The world map. The game has one world.</summary>
public sealed class MapModel : BaseWindowModel<MapModel>
{
    private const string WorldOrvanId = "world_Keystone";

    /// <summary>0 if the design data lack the world.</summary>
    public int WorldId { get; private set; }

    [Inject]
    public void Init(IClientLogicContext context) =>
        WorldId = context.Static.ExplorerStatic.Worlds.Values.FirstOrDefault(world => world.OrvanId == WorldOrvanId)?.Id ?? 0;
}
