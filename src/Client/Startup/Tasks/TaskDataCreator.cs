/*
 * Describes the start-up to its runner: the task objects by type, the task to begin with, the one
 * that ends it, and a condition for each task that must wait. A new task has to be added to
 * AllTasks, from which its condition follows.
 */
using InitializeTask;
using Systems.Initialize;

namespace Client.Startup;

/// <summary>
/// The start-up tasks. Each declares its own dependencies; the order here is the order in which they are checked when a task finishes.
/// </summary>
public sealed class TaskDataCreator : ITaskDataCreator
{
    public IConditionData GetData() => new ConditionDesktopData();

    private sealed class ConditionDesktopData : IConditionData
    {
        /// <summary>
        /// Each read builds new task objects, so a caller that needs the same ones must keep the
        /// result. Two tasks of one type would make ToDictionary throw.
        /// </summary>
        public IReadOnlyDictionary<Type, IInitTask> AllTasks => new IInitTask[]
        {
            new AuthTask(),
            new CacheResourcesTask(),
            new CreateExplorerTask(),
            new CreateModelsTask(),
            new CreatePluginsTask(),
            new FinishInitTask(),
            new InitCommonComponentsTask(),
            new InitCounterTask(),
            new InitGuiServiceTask(),
            new InitLogicTask(),
            new InitOtherServicesTask(),
            new InitPluginServiceTask(),
            new InitResourceServiceTask(),
            new InitTransactionServiceTask(),
            new InitTutorialServiceTask(),
            new LoadSettingsTask(),
            new LoadStaticTask(),
            new PreloadViewsTask(),
            new StartSessionTask(),
        }.ToDictionary(task => task.GetType());

        public IReadOnlyList<Type> StartTask => [typeof(InitCommonComponentsTask)];

        public Type FinishTask => typeof(FinishInitTask);

        public bool IsVerify => true;

        /// <summary>
        /// Only the keys are used here. The starting task gets no condition, so 19 tasks give 18
        /// conditions.
        /// </summary>
        public IReadOnlyList<ICondition> Conditions =>
            [.. AllTasks.Keys.Except(StartTask).Select(task => new TaskCondition(task))];
    }
}
