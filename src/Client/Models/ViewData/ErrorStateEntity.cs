using Base;
using RiziVuder.Logic.State;

namespace Client.Models;

/// <summary>The null object for the state of a task that does not exist.</summary>
public sealed class ErrorStateEntity : ITaskDataClient
{
    public IObservableValue<int> RefreshNumber { get; } = new ObservableValue<int>(0);

    public IObservableValue<long> FinishTime { get; } = new ObservableValue<long>(0);

    public IObservableValue<bool> Complete { get; } = new ObservableValue<bool>(false);
}
