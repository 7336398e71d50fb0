using Base;
using Client.Framework.App;
using Engine.Objects;
using Systems.Contracts;
using Systems.Counters;
using Systems.Counters.Core;

namespace Client.Framework.Widgets;

/// <summary>Shows the count of one counter path on a badge: the badge on its own object unless the template names another.</summary>
public abstract class ViewNotification : Component, IInjecteble
{
    private readonly ViewCounter? _notification = null;
    private readonly List<CounterNodeId> _root = [];
    private IDisposable? _subscription;

    protected ICounterHandler Service { get; private set; } = null!;

    protected IEnumerable<string> Root => _root.Select(node => node.ToString());

    protected ICounterId? NotifyId { get; private set; }

    protected void Follow(IEnumerable<string> nodes)
    {
        _subscription?.Dispose();
        NotifyId = nodes.Aggregate(CounterCreator.Builder, (builder, node) => builder.AddNode(node)).Build();
        _subscription = Service.GetNotification(NotifyId).Subscribe(count => (_notification ?? Object.Get<ViewCounter>())?.SetFormatValue(count));
    }

    protected override void OnDestroyed() => _subscription?.Dispose();

    [Inject]
    private protected void InitService(ICounterHandler service) => Service = service;
}

/// <summary>The path is the template's root followed by ids that code gives.</summary>
public sealed class ViewInitNotification : ViewNotification
{
    public void Init(params IEnumerable<string> ids) => Follow(Root.Concat(ids));
}

/// <summary>The path is the template's root.</summary>
public sealed class ViewObjectNotification : ViewNotification
{
    [Inject]
    public void Init() => Follow(Root);

    /// <summary>Marks everything under the path as seen.</summary>
    public void Clear() => Service.ClearNotify(NotifyId!);
}
