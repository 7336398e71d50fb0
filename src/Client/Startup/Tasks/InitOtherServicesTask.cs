using Systems.Initialize;

namespace InitializeTask;

public sealed class InitOtherServicesTask() : LaterTask("films, sounds and hints"),
    IDependedCondtion<InitLogicTask>, IDependedCondtion<InitGuiServiceTask>, IDependedCondtion<InitResourceServiceTask>;
