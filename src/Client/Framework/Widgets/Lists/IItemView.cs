using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A list item, as its fill callback sees it.</summary>
public interface IInitItemView
{
    /// <summary>Returns a component of the item's root object; throws if it has none.</summary>
    T GetItemComponent<T>()
        where T : class;

    /// <summary>The same for a component that the template may leave out.</summary>
    T? FindItemComponent<T>()
        where T : class;
}

public interface IItemView : IInitItemView
{
    SceneObject gameObject { get; }
}

public interface IBaseItemView : IItemView
{
    void Release();
}

/// <summary>Creates the list item for an id.</summary>
public interface ICreatorHandler<TItemData>
{
    IBaseItemView CreateInstance(TItemData data, Action<TItemData, IInitItemView> callback, SceneObject parent);
}

/// <summary>Takes back released items.</summary>
public interface IPool
{
    void ReleaseItem(IBaseItemView item);
}
