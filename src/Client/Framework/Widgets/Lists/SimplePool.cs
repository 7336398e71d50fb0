/*
 * Builds list items from a template, one new object per call, and destroys them on release, so no
 * item is reused. SimplePool makes its SampleCreator on first use, injects each new item and hands
 * it its fill, while SampleCreator creates and destroys the objects. An item finds its way back
 * through the release action that it is given here.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Objects;
using Engine.Templates;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>Creates and injects the items of a list.</summary>
public sealed class SimplePool : Component, IInjecteble, ICreatorHandler<int>, ICreatorHandler<string>
{
    private readonly Template _view = null!;
    private SampleCreator<ItemView>? _creator;
    private IElementsManager _elements = null!;

    [Inject]
    public void Init(IElementsManager manager) => _elements = manager;

    /// <inheritdoc cref="TemplateExtensions.TryOut"/>
    public void TryItem() => _view.TryOut(Object);

    public IBaseItemView CreateInstance<TId>(TId data, Action<TId, IInitItemView> callback, SceneObject parent)
    {
        _creator ??= new SampleCreator<ItemView>(_view);
        var item = _creator.CreateItem(parent);
        // Release action, injection and fill must keep this order: SetDataInternal runs the
        // callback at once if the item is active, and by then its widgets need their dependencies.
        item.Init(_creator.ReleaseItem);
        _elements.InjectWidgetsLast(item.Object);
        item.SetDataInternal(data, callback);
        return item;
    }

    IBaseItemView ICreatorHandler<int>.CreateInstance(int data, Action<int, IInitItemView> callback, SceneObject parent) =>
        CreateInstance(data, callback, parent);

    IBaseItemView ICreatorHandler<string>.CreateInstance(string data, Action<string, IInitItemView> callback, SceneObject parent) =>
        CreateInstance(data, callback, parent);
}

/// <summary>Creates every item from the template and destroys released ones.</summary>
public sealed class SampleCreator<TItemView>(Template prefab) : IPool
    where TItemView : Component, IBaseItemView, new()
{
    public TItemView CreateItem(SceneObject parent)
    {
        var item = prefab.Create(parent);
        item.SetActive(true);
        return item.Get<TItemView>() ?? item.Add<TItemView>();
    }

    public void ReleaseItem(IBaseItemView item) => item.gameObject.Destroy();
}
