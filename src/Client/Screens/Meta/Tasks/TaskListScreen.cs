using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Canvas;
using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>
/// A window that lists tasks. A click claims one and its gains fly to the moneys. The rows slide into their new order only when the pointer
/// has left them, so the next click hits the row that it was meant for.
/// </summary>
public abstract class TaskListScreen<TModel> : BaseWindow<TModel>
    where TModel : TaskListModel<TModel>
{
    // Long enough to see the postmark land.
    private const double SecondsInPlace = 0.45;

    private readonly ScrollContainerHandler _container = null!;
    private readonly DropGetter _dropGetter = null!;
    private ViewDataHandler _handler = null!;
    private TModel? _viewModel;
    private Routine? _reordering;

    private bool IsPointerOverRows
    {
        get
        {
            var rows = (RectTransform)_container.Transform;
            return rows.Box.Contains(UiCanvas.ToLocal(rows, Object.Loop.Input.Position));
        }
    }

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
        _reordering?.Stop();
        _container.Clear();
    }

    protected void Bind(AchievementItemView row, int taskId, Action<int> claim) => row.SetData(taskId, id =>
    {
        _dropGetter.Transform.Position = row.Transform.Position;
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
                row.GetItemComponent<TaskSlide>().Begin(position);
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
        _reordering?.Stop();
        _reordering = Object.Loop.Start(Reorder(), Object);
    }

    private IEnumerator<Wait?> Reorder()
    {
        yield return Wait.RealSeconds(SecondsInPlace);
        while (IsPointerOverRows)
        {
            yield return Wait.NextFrame;
        }

        _viewModel!.Refresh();
    }
}
