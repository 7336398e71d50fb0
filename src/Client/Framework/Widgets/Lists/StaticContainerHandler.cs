/*
 * Pairs ids with a fixed set of slots and calls the callback directly, whether or not the slot is
 * active in the hierarchy. Surplus ids are reported and dropped, and leftover slots go to the
 * empty callback or are switched off. No slot is created or destroyed here, so a later SetData
 * works on the same ones.
 */
using Engine.Objects;
using Systems.Common;

namespace Client.Framework.Widgets;

/// <summary>A list whose slots are written in the template. Ids fill them in order.</summary>
public sealed class StaticContainerHandler : Component
{
    private readonly ItemView[] _items = [];

    public int Count => _items.Length;

    /// <param name="callbackEmpty">Gets each slot that is left over; without it they are deactivated.</param>
    public void SetData<TId>(IEnumerable<TId> ids, Action<TId, IInitItemView> callback, Action<IInitItemView>? callbackEmpty = null)
    {
        TId[] all = [.. ids];
        if (all.Length > _items.Length)
        {
            Report("There are more items than planned in the container. Recent items will not be shown");
        }

        // Zip stops at the shorter side: with 3 ids and 2 slots the third id is dropped. A
        // destroyed slot uses up its id, which does not move on to the next slot.
        foreach (var (id, slot) in all.Zip(_items))
        {
            if (slot.IsDestroyed)
            {
                Report("_items[i].gameObject == null");
                continue;
            }

            slot.Object.SetActive(true);
            callback(id, slot);
        }

        foreach (var slot in _items.Skip(all.Length).Where(slot => !slot.IsDestroyed))
        {
            if (callbackEmpty != null)
            {
                callbackEmpty(slot);
            }
            else
            {
                slot.Object.SetActive(false);
            }
        }
    }

    public void Clear() => SetData<int>([], (_, _) => { });

    private static void Report(string message) => ErrorHandler.HandleError(new GuiError(message, Environment.StackTrace));
}
