using Base;
using Client.Framework.Windows.States;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>A good in a slot of the shop, which shows whether it has been bought.</summary>
public sealed class GoodProgressView : GoodItemView
{
    private readonly StateTransitionContainer? _state = null;

    public enum State { Progress = 0, Complete = 1, Disable = 2 }

    /// <summary>Without a slot it only ends the subscription to the previous one.</summary>
    public GoodProgressView SetProgressData(int slotIndex, IGoodSlotItemClient? slot)
    {
        DisposableList.Dispose();
        if (_state != null && slot != null)
        {
            // A good that was sold before the list was filled gets no animation.
            ShowState(slot.IsBuy.Value, force: true);
            DisposableList.Add(slot.IsBuy.SubscribeToChanges(isBought => ShowState(isBought, force: false)));
        }

        return this;
    }

    private void ShowState(bool isBought, bool force) => _state!.SetState(isBought ? nameof(State.Complete) : nameof(State.Progress), null, force);
}
