using Base;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Gui;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Screens.Meta;

/// <summary>The window model of a list of tasks of one type, with claiming.</summary>
public abstract class TaskListModel<TModel> : BaseWindowModel<TModel>
    where TModel : TaskListModel<TModel>
{
    private readonly ObservableValue<IEnumerable<int>> _actualList = new([]);
    private DropCalculator _drop = null!;
    private ITransactionService _transactions = null!;

    /// <summary>Raised after a claim, while the drop calculator holds its gains.</summary>
    public event Action? GetDrop;

    /// <summary>The ids of the offered tasks: claimable ones first, then by progress. It is evaluated when enumerated.</summary>
    public IObservableValue<IEnumerable<int>> ActualList => _actualList;

    protected IClientLogicContext Context { get; private set; } = null!;

    protected ITasksModel Tasks { get; private set; } = null!;

    protected abstract TaskType ListedType { get; }

    [Inject]
    public void InitTaskList(IClientLogicContext context, ITasksModel tasks, DropCalculator drop, ITransactionService transactions)
    {
        Context = context;
        Tasks = tasks;
        _drop = drop;
        _transactions = transactions;
        Refresh();
    }

    // Lazy, because the opener sets the type only after the injection.
    public void Refresh() => _actualList.Value = Tasks.Static.Tasks.Keys
        .Select(Tasks.Get)
        .Where(task => task.Static.Type == ListedType && task.IsActable && task.Value.Value != null)
        .OrderBy(task => task.Value.Value!.State)
        .ThenByDescending(task => task.Value.Value!.Fraction)
        .Select(task => task.Static.Id);

    /// <summary>Claims a task's reward if it is ready, and announces the travellers that it brings.</summary>
    public void Click(int id)
    {
        // The rules would pay a claimed task again.
        if (Tasks.Get(id).Value.Value?.State != TaskState.NeedHave)
        {
            return;
        }

        var announcement = ShowNewUnitScenario.FromNow(Context.State);
        _drop.Refresh();
        Context.Commands.CompleteTask(id);
        GetDrop?.Invoke();
        _transactions.Execute(announcement);
    }
}
