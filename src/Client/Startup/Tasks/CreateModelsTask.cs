using Systems.Initialize;

namespace InitializeTask;

public sealed class CreateModelsTask() : LaterTask("the models of units, shop and stages"),
    IDependedCondtion<InitCounterTask>, IDependedCondtion<InitLogicTask>;
