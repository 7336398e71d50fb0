using Base;
using Client.Framework.App;
using Client.Story;
using Engine.Objects;
using Systems.Common;

namespace Client.Framework.Widgets;

/// <summary>The path is the template's root with some nodes replaced by the ids that list items currently show.</summary>
public sealed class ViewContextNotification : ViewNotification
{
    private readonly ContextData[] _context = [];
    private readonly DisposableList _contextSubscriptions = [];

    private IEnumerable<(IContext Context, int Index)> Contexts =>
        from data in _context
        let context = data.ContextContainer?.Get<IContext>()
        where context != null
        select (context, data.Index);

    [Inject]
    public void Init()
    {
        _contextSubscriptions.Dispose();
        foreach (var (context, _) in Contexts)
        {
            _contextSubscriptions.Add(context.Id.SubscribeToChanges(_ => Rebuild()));
        }

        Rebuild();
    }

    protected override void OnDestroyed()
    {
        _contextSubscriptions.Dispose();
        base.OnDestroyed();
    }

    private void Rebuild()
    {
        string[] nodes = [.. Root];
        foreach (var (context, index) in Contexts)
        {
            nodes[index] = context.Id.Value.ToString();
        }

        Follow(nodes);
    }

    /// <summary>The short form is <c>context="#card 1"</c>.</summary>
    public sealed class ContextData
    {
        /// <summary>Carries an <see cref="IContext"/>.</summary>
        public SceneObject? ContextContainer { get; init; }

        /// <summary>The position in the path that the context's id replaces.</summary>
        public int Index { get; init; }
    }
}
