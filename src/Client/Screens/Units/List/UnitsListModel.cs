using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Engine.Canvas;
using RiziVuder.Logic;

namespace Client.Screens.Units;

public interface IUnitsListModel
{
    /// <summary>The units of the roster, owned or not: more stars first, then the higher level.</summary>
    List<int> GetUnits();

    /// <summary>Opens the hub.</summary>
    void UnitInfo(int id);

    /// <summary>Opens the information that tells where the unit's shards are.</summary>
    void NoShardsInfo(int id);
}

/// <summary>The window model of the traveller collection.</summary>
public sealed class UnitsListModel : BaseWindowModel<UnitsListModel>, IUnitsListModel
{
    private IClientLogicContext _context = null!;

    [Inject]
    public void Init(IClientLogicContext context) => _context = context;

    public List<int> GetUnits() => _context.State.UnitsState.OrderedRoster();

    public int GetNeedUnitShards(int id, int stars) => _context.State.UnitsState.GetNextRarity(id, stars)?.Shards ?? 0;

    public void UnitInfo(int id) => _gui.GetData<UnitsManagmentModel>().Show(hub => hub.SetData(id));

    /// <summary>Prepares the hub that the unit's card opens.</summary>
    public void PrepareUnitInfo(int id, Button card) => _gui.Prepare<UnitsManagmentModel>(card, hub => hub.SetData(id));

    public void NoShardsInfo(int id) => _gui.GetData<InfoUnitModel>().Show(info => info.SetData(id, false));
}
