using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>A window that lists tasks. A click on one claims it, and the gains fly from there to the moneys.</summary>
public abstract class TaskListScreen<TModel> : BaseWindow<TModel>
    where TModel : TaskListModel<TModel>
{
    private readonly ScrollContainerHandler _container = null!;
    private readonly DropGetter _dropGetter = null!;
    private ViewDataHandler _handler = null!;
    private TModel? _viewModel;

    [Inject]
    public void InitTaskList(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(TModel model)
    {
        _viewModel = model;
        Disposable.Add(model.ActualList.Subscribe(ids => _container.SetData(ids, (id, item) => Bind(item.GetItemComponent<AchievementItemView>(), id, model.Click))));
        model.GetDrop += OnDrop;
    }

    protected override void OnDisposing()
    {
        _viewModel?.GetDrop -= OnDrop;
        _container.Clear();
    }

    protected void Bind(AchievementItemView row, int taskId, Action<int> claim) => row.SetData(taskId, id =>
    {
        _dropGetter.Transform.Position = row.Transform.Position;
        claim(id);
    });

    private void OnDrop()
    {
        _handler.PlaySound("postmark");
        _dropGetter.Drop();
    }
}
