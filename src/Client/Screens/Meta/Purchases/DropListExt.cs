using Client.Framework.Widgets;
using Client.Models;

namespace Client.Screens.Meta;

internal static class DropListExt
{
    /// <summary>Fills a list whose items have a <see cref="DropComponent"/>, on their root or below it.</summary>
    public static void ShowDrops(this ScrollContainerHandler list, IReadOnlyList<DropEntry> gains) =>
        list.SetArrayData(gains, (index, item) => item.ShowDrop(gains[index]));

    public static void ShowDrop(this IInitItemView item, DropEntry gain) =>
        item.GetItemComponent<ItemView>().Object.GetInChildren<DropComponent>(includeInactive: true)!.SetData(gain.Id, gain.Type, gain.Count);
}
