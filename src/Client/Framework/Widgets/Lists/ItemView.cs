using Engine.Canvas;
using Engine.Objects;
using Systems.Common;

namespace Client.Framework.Widgets;

/// <summary>The root of a list item. Lists and templates add it where it is missing.</summary>
public class ItemView : Component, IBaseItemView
{
    private Action<IBaseItemView>? _releaseAction;
    private Action? _pendingFill;

    public string ItemId { get; private set; } = "";

    /// <summary>Whether no fill is deferred.</summary>
    public bool IsFilled => _pendingFill == null;

    public RectTransform Rect => (RectTransform)Transform;

    public SceneObject gameObject => Object;

    /// <summary>For the subscriptions that a fill creates; disposed when the item is released.</summary>
    public DisposableList DisposableData { get; } = [];

    public void Init(Action<IBaseItemView> release) => _releaseAction = release;

    public T GetItemComponent<T>()
        where T : class => FindItemComponent<T>() ?? throw new InvalidOperationException($"The list item '{Object}' has no {typeof(T).Name}");

    public T? FindItemComponent<T>()
        where T : class => Object.Get<T>();

    /// <summary>Runs the fill immediately if the item is active in the hierarchy, otherwise when it next becomes so.</summary>
    public void SetDataInternal<TId>(TId data, Action<TId, IInitItemView> setData)
    {
        ItemId = data?.ToString() ?? "";
        _pendingFill = () => setData(data, this);
        if (Object.IsActiveInHierarchy)
        {
            Fill();
        }
    }

    /// <summary>Runs a deferred fill before the item appears.</summary>
    public void FillNow() => Fill();

    /// <summary>Cancels a deferred fill.</summary>
    public void Clear() => _pendingFill = null;

    public void Release()
    {
        DisposableData.Dispose();
        ReleaseData();
        _releaseAction?.Invoke(this);
    }

    protected virtual void ReleaseData()
    {
    }

    protected override void OnEnabled() => Fill();

    protected override void OnDestroyed() => DisposableData.Dispose();

    private void Fill()
    {
        var fill = _pendingFill;
        _pendingFill = null;
        fill?.Invoke();
    }
}
