using Base;
using Gui;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>Achievements, daily tasks, first steps and the units' missions.</summary>
public interface ITasksModel
{
    /// <summary>Raised with the id of a task that has just reached its target or come close to it.</summary>
    event Action<int>? CompleteAchievement;

    ITasksStatic Static { get; }

    /// <summary>The task of having done all first steps, if there is one.</summary>
    ITaskModel? AllTutorialTask { get; }

    IEnumerable<int> GetMissionIds { get; }

    /// <summary>The task to announce next; null if there is none. First steps and tasks on a board that is still locked are not announced.</summary>
    int? NextNotice { get; }

    /// <summary>Removes <see cref="NextNotice"/> once the player has had time to read it.</summary>
    void FinishNotice();

    /// <summary>Returns an empty task for an unknown id.</summary>
    ITaskModel Get(int id);
}

public interface ITaskModel
{
    /// <summary>Whether the task is offered to the player now.</summary>
    bool IsActable { get; }

    ITask Static { get; }

    /// <summary>Null until the player's state has a record of the task.</summary>
    ITaskDataClient? State { get; }

    /// <inheritdoc cref="State"/>
    IObservableValue<TaskProgressData?> Value { get; }
}
