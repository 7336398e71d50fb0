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
            DisposableList.Add(slot.IsBuy.Subscribe(isBought => _state.SetState(isBought ? State.Complete : State.Progress)));
        }

        return this;
    }
}
