using Systems.Initialize;

namespace InitializeTask;

public sealed class InitPluginServiceTask() : LaterTask("notifications, adverts and statistics of the player's log"),
    IDependedCondtion<InitCommonComponentsTask>, IDependedCondtion<CreatePluginsTask>, IDependedCondtion<LoadSettingsTask>,
    IDependedCondtion<AuthTask>, IDependedCondtion<InitLogicTask>;
