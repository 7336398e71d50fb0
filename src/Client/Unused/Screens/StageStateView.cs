using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Models;

/// <summary>Shows the id of a stage and follows whether it is unlocked. Dispose it before binding another stage.</summary>
public sealed class StageStateView : BaseStateView
{
    public void SetData(IStageDataClient stage)
    {
        ItemViewUtility.SetValue(StageId, stage.StageId);
        ItemViewUtility.SetValue(Unlocked, stage.IsUnlock, Subscriptions);
    }
}

/// <summary>The widgets and subscriptions of a view that follows a state record.</summary>
public abstract class BaseStateView : Component, IDisposable
{
    protected TextLabel? StageId { get; set; }

    protected SceneObject? Unlocked { get; set; }

    protected DisposableList Subscriptions { get; } = [];

    public void Dispose() => Subscriptions.Dispose();

    protected override void OnDestroyed() => Dispose();
}

/// <summary>Marks the place of an equipment state in a template; it shows nothing itself.</summary>
public sealed class EquipmentStateView : BaseStateView;

/// <summary>Marks the place of an item state in a template; it shows nothing itself.</summary>
public sealed class InventoryStateView : BaseStateView;

/// <summary>Marks the place of an ability state in a template; it shows nothing itself.</summary>
public sealed class AbilityStateView : BaseStateView
{
    public void SetData(IReadOnlyDictionary<AbilityType, int> levels, IUnitsStateClient units)
    {
    }
}
