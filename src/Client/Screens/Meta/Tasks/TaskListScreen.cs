using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Canvas;

namespace Client.Screens.Meta;

/// <summary>A window that lists tasks. A click claims one: its gains fly to the moneys and the rows slide into their new order.</summary>
public abstract class TaskListScreen<TModel> : BaseWindow<TModel>
    where TModel : TaskListModel<TModel>
{
    private readonly ScrollContainerHandler _container = null!;
    private readonly DropGetter _dropGetter = null!;
    private ViewDataHandler _handler = null!;
    private TModel? _viewModel;
    private int _clickedId;

    [Inject]
    public void InitTaskList(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(TModel model)
    {
        _viewModel = model;
        Disposable.Add(model.ActualList.Subscribe(Fill));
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
        _clickedId = id;
        claim(id);
    });

    private void Fill(IEnumerable<int> ids)
    {
        var oldPositions = _container.Items.Cast<ItemView>().ToDictionary(row => row.ItemId, row => row.GetItemComponent<TaskSlide>().Position);
        _container.SetData(ids, (id, row) =>
        {
            Bind(row.GetItemComponent<AchievementItemView>(), id, _viewModel!.Click);
            if (oldPositions.TryGetValue($"{id}", out var position))
            {
                row.GetItemComponent<TaskSlide>().Begin(position, isClaimed: id == _clickedId);
            }
            else if (oldPositions.Count > 0)
            {
                row.GetItemComponent<TaskSlide>().AppearLater();
            }
        });
        // The rows slide towards their new places from this frame on.
        UiCanvas.RebuildLayout((RectTransform)_container.Transform);
    }

    private void OnDrop()
    {
        _handler.PlaySound("postmark");
        _dropGetter.Drop();
    }
}
