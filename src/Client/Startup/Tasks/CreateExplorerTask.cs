using Systems.Initialize;

namespace InitializeTask;

public sealed class CreateExplorerTask() : LaterTask("stages and their cut-scenes"),
    IDependedCondtion<LoadSettingsTask>, IDependedCondtion<InitPluginServiceTask>, IDependedCondtion<InitCommonComponentsTask>,
    IDependedCondtion<InitOtherServicesTask>, IDependedCondtion<InitResourceServiceTask>, IDependedCondtion<CreateModelsTask>,
    IDependedCondtion<InitLogicTask>, IDependedCondtion<InitGuiServiceTask>, IDependedCondtion<InitTransactionServiceTask>;
