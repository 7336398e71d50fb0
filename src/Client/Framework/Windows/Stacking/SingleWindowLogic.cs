/*
 * Tracks one current window in each of two independent slots, loading and debug; hiding empties
 * the slot and uncovers nothing.
 */
namespace Client.Framework.Windows;

/// <summary>One slot: a new window displaces the previous one for good.</summary>
public abstract class SingleWindowLogic : IProgressWindowLogic
{
    public IGuiServiceData? Current { get; private set; }

    public IReadOnlyList<IGuiServiceData> UpdateShowData(IGuiServiceData window)
    {
        var previous = Current;
        Current = window;
        return previous == null ? [] : [previous];
    }

    public IReadOnlyList<IGuiServiceData> UpdateHideData(IGuiServiceData window)
    {
        // A window that was already replaced may close late; the id check then keeps its successor
        // in the slot.
        if (Current?.Id == window.Id)
        {
            Current = null;
        }

        return [];
    }
}

public sealed class LoadingLogic : SingleWindowLogic;

public sealed class DebugLogic : SingleWindowLogic;
