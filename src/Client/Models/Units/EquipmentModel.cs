using Base;
using Engine.Loop;
using Gui;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Models;

/// <summary>The slots of a unit's current equipment step.</summary>
public sealed class EquipmentModel(IStateData state, GameLoop loop) : IDisposable
{
    private readonly Dictionary<int, ObservableValue<EquipmentData>> _items = [];
    private readonly ObservableValue<IReadOnlyList<int>?> _currentItems = new(null);
    private readonly DisposableList _slotSubscriptions = [];
    private IDisposable? _starsSubscription;
    private Routine? _rebuild;

    /// <summary>Raised after each change of a slot and after each rebuild.</summary>
    public event Action? UpdateParam;

    public IReadOnlyDictionary<int, ObservableValue<EquipmentData>> Items => _items;

    /// <summary>The slot numbers; null while a rebuild is pending.</summary>
    public IObservableValue<IReadOnlyList<int>?> CurrentItems => _currentItems;

    public void SetData(IUnitDataClient data)
    {
        _starsSubscription?.Dispose();
        _starsSubscription = data.EquipmentStars.Subscribe(stars =>
        {
            ClearSlots();
            _rebuild = loop.Start(Rebuild(data, stars));
        });
    }

    /// <summary>Stops following the record.</summary>
    public void Clear()
    {
        _starsSubscription?.Dispose();
        ClearSlots();
    }

    public void Dispose()
    {
        UpdateParam = null;
        Clear();
    }

    private void ClearSlots()
    {
        _rebuild?.Stop();
        _currentItems.Value = null;
        _slotSubscriptions.Dispose();
        _items.Clear();
    }

    // Waits until all changes of the command that raised the step have reached the client's view.
    private IEnumerator<Wait?> Rebuild(IUnitDataClient data, int stars)
    {
        yield return Wait.EndOfFrame;
        var unit = state.UnitsState.UnitsStatic[data.Id];
        // The last step lists an unobtainable item only to keep the logic from raising it.
        foreach (var piece in unit.Equipment.Values.Where(piece => piece.Stars == stars && !unit.IsLastEquipmentStep(stars)))
        {
            FollowSlot(data, piece);
        }

        _currentItems.Value = [.. _items.Keys];
        UpdateParam?.Invoke();
    }

    private void FollowSlot(IUnitDataClient data, IEquipment piece)
    {
        var worn = data.GetEquipmentProperty(piece.Slot);
        var held = state.InventoryState.GetInventoriesProperty(piece.ItemId);
        var slot = _items[piece.Slot] = new ObservableValue<EquipmentData>(Read());
        _slotSubscriptions.Add(worn.SubscribeToChanges(Publish));
        _slotSubscriptions.Add(held.SubscribeToChanges(Publish));

        EquipmentData Read() => new(HasItem: held.Value > 0, IsSet: worn.Value != null);

        void Publish(int? _)
        {
            slot.Value = Read();
            UpdateParam?.Invoke();
        }
    }
}
