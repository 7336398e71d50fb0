using Client.Framework.App;
using Client.Framework.Windows;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>One row of the activation list.</summary>
public interface IActivationItemData
{
    /// <summary>The activation's key in its object's table.</summary>
    int Index { get; }

    /// <summary>Null for an activation that needs no perk.</summary>
    PerkExecuteData? Perk { get; }

    void Execute();
}

/// <summary>The choices that an interactive object offers: one row for each activation, or for each unit whose perk fits it.</summary>
public sealed class ActivationsModel : BaseWindowModel<ActivationsModel>
{
    private const int NoChoice = -1;

    private readonly List<ActivationItemData> _items = [];
    private IClientLogicContext _logic = null!;
    private ExplorerPositionData? _position;

    public int InteractiveObjectId { get; private set; }

    /// <summary>The key of the activation that was executed, or -1. It is read after the window has closed.</summary>
    public int Index { get; private set; } = NoChoice;

    /// <summary>The keys of the rows.</summary>
    public IEnumerable<int> Activations => Enumerable.Range(0, _items.Count);

    [Inject]
    public void Init(IClientLogicContext logic) => _logic = logic;

    public void Init(int objectId, ExplorerPositionData? data)
    {
        Index = NoChoice;
        InteractiveObjectId = objectId;
        _position = data;
        _items.Clear();
        foreach (var (index, activation) in _logic.Static.ExplorerStatic.Objects[objectId].Activations.OrderBy(entry => entry.Key))
        {
            if (activation.Settings?.Auto != true && _logic.Logic.CheckUnit(activation.Actable, 0))
            {
                _items.AddRange(FindPerks(activation.Source).Select(perk => new ActivationItemData(index, perk, Execute)));
            }
        }
    }

    public IActivationItemData GetItem(int i) => _items[i];

    public void Execute(int index, PerkExecuteData? perk)
    {
        // A row can still be clicked while the window is closing.
        if (Index == NoChoice)
        {
            Index = index;
            _logic.Commands.ActivationObject(InteractiveObjectId, index, perk, _position);
        }
    }

    // One null for an activation that needs no perk.
    private IEnumerable<PerkExecuteData?> FindPerks(IActivationSource? source)
    {
        if (source is not { PerkClassId: not 0 })
        {
            return [null];
        }

        var units = _logic.State.UnitsState;
        var perks = _logic.Static.UnitsStatic.Perks;
        return (source.UnitId != 0 ? [source.UnitId] : units.ExplorerUnitsStatic)
            .Select(id => units.Units.FirstOrDefault(unit => unit.Id == id))
            .OfType<IUnitDataClient>()
            .Select(unit => new PerkExecuteData
            {
                UnitId = unit.Id,
                PerkId = unit.PerkCharges.Keys.FirstOrDefault(id => perks.GetValueOrDefault(id)?.ClassId == source.PerkClassId),
            })
            .Where(perk => perk.PerkId > 0);
    }

    public sealed class ActivationItemData(int index, PerkExecuteData? perk, Action<int, PerkExecuteData?> callback) : IActivationItemData
    {
        public int Index => index;

        public PerkExecuteData? Perk => perk;

        public void Execute() => callback(index, perk);
    }
}
