using Systems.Initialize;

namespace InitializeTask;

/// <summary>Tutorials begin with the scenes that have them, not with the start-up.</summary>
public sealed class InitTutorialServiceTask : InitSyncTaskBase,
    IDependedCondtion<InitTransactionServiceTask>, IDependedCondtion<InitCommonComponentsTask>
{
    protected override void Handle()
    {
    }
}
