/*
 * Binds the live values of one unit (experience, level, shards, explorer position, stars,
 * equipment stars and the familiar's unlock) to widgets. SetData passes each observable to
 * ItemViewUtility together with one shared subscription list, and Dispose releases that list.
 */
using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Models;

/// <summary>Follows the progress of a unit. Dispose it before binding another unit.</summary>
public sealed class UnitStateView : IDisposable
{
    private readonly TextLabel? _exp = null;
    private readonly TextLabel? _level = null;
    private readonly TextLabel? _shards = null;
    private readonly TextLabel? _explorerPosition = null;
    private readonly SimpleStarsComponent? _stars = null;
    private readonly SimpleStarsComponent? _equipmentStars = null;
    private readonly SceneObject? _familiar = null;
    /// <summary>
    /// Handed to each SetValue call in SetData, so that one Dispose covers all the bindings. A
    /// value added to SetData needs the list as well, or Dispose will not reach its binding.
    /// </summary>
    private readonly DisposableList _subscriptions = [];

    public IUnitDataClient? Data { get; private set; }

    public void SetData(IUnitDataClient unit)
    {
        Data = unit;
        ItemViewUtility.SetValue(_exp, unit.Exp, _subscriptions);
        ItemViewUtility.SetValue(_level, unit.Level, _subscriptions);
        ItemViewUtility.SetValue(_shards, unit.Shards, _subscriptions);
        ItemViewUtility.SetValue(_explorerPosition, unit.ExplorerPosition, _subscriptions);
        ItemViewUtility.SetValue(_stars, unit.Stars, _subscriptions);
        ItemViewUtility.SetValue(_equipmentStars, unit.EquipmentStars, _subscriptions);
        ItemViewUtility.SetValue(_familiar, unit.FamiliarUnlock, _subscriptions);
    }

    public void Dispose() => _subscriptions.Dispose();
}
