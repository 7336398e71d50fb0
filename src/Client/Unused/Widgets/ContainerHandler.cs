using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>The base for a list with a layout of its own.</summary>
public abstract class ContainerHandler : Component
{
    public abstract void SetData(IEnumerable<int> items, Action<int, IInitItemView> callback, int startIndex = 0);

    public abstract void SetData(IEnumerable<string> items, Action<string, IInitItemView> callback, int startIndex = 0);

    public abstract void SetStartItem(int index);

    public abstract void ScrollTo(int indexOf, Action<IItemView>? action = null);
}
