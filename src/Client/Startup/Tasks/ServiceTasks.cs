/*
 * Creates the plugin factory from the loaded settings and declares five further tasks that consist
 * of a description and their dependencies. The declarations fix only the order: a task starts
 * after those it names, and through them after tasks it does not name.
 */
using Client.Framework.App;
using Client.Startup;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Gets the platform's plugins ready.</summary>
public sealed class CreatePluginsTask : InitAsyncTaskBase, IDependedCondtionContext<LoadSettingsTask>
{
    private InitSettings _settings = null!;

    public IProviderFactory PluginFactory { get; private set; } = null!;

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    /// <summary>
    /// The task ends inside the callback, not when this method returns. PluginFactory is set before
    /// Success, so a dependent task finds it filled.
    /// </summary>
    protected override void Handle(TaskYieldData data) => PluginCreator.Init(new PluginFactory(_settings.Plugins)).Build(factory =>
    {
        PluginFactory = factory;
        data.Success();
    });
}

public sealed class InitCounterTask() : LaterTask("badges"), IDependedCondtion<InitLogicTask>;

public sealed class InitOtherServicesTask() : LaterTask("films, sounds and hints"),
    IDependedCondtion<InitLogicTask>, IDependedCondtion<InitGuiServiceTask>, IDependedCondtion<InitResourceServiceTask>;

public sealed class InitPluginServiceTask() : LaterTask("notifications, adverts and statistics of the player's log"),
    IDependedCondtion<InitCommonComponentsTask>, IDependedCondtion<CreatePluginsTask>, IDependedCondtion<LoadSettingsTask>,
    IDependedCondtion<AuthTask>, IDependedCondtion<InitLogicTask>;

public sealed class CreateModelsTask() : LaterTask("the models of units, shop and stages"),
    IDependedCondtion<InitCounterTask>, IDependedCondtion<InitLogicTask>;

/// <summary>
/// Names CreateModelsTask and so also waits for InitCounterTask, which it does not list. Removing
/// the first would loosen that order too.
/// </summary>
public sealed class CreateExplorerTask() : LaterTask("stages and their cut-scenes"),
    IDependedCondtion<LoadSettingsTask>, IDependedCondtion<InitPluginServiceTask>, IDependedCondtion<InitCommonComponentsTask>,
    IDependedCondtion<InitOtherServicesTask>, IDependedCondtion<InitResourceServiceTask>, IDependedCondtion<CreateModelsTask>,
    IDependedCondtion<InitLogicTask>, IDependedCondtion<InitGuiServiceTask>, IDependedCondtion<InitTransactionServiceTask>;
