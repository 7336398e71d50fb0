using Systems.Initialize;

namespace InitializeTask;

public sealed class InitCounterTask() : LaterTask("badges"), IDependedCondtion<InitLogicTask>;
