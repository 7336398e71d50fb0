using Engine.Loop;
using RiziVuder.Logic;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Lets the player in.</summary>
[FinishTask]
public sealed class FinishInitTask : RoutineTask, IDependedCondtionContext<StartSessionTask>, IDependedCondtion<InitCommonComponentsTask>,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtion<InitGuiServiceTask>, IDependedCondtion<InitTransactionServiceTask>
{
    private IClientLogicContext _context = null!;
    private long _oldLastLoginTime;

    public void SetContext(StartSessionTask task) => _oldLastLoginTime = task.OldLastLoginTime;

    public void SetContext(InitLogicTask task) => _context = task.Context;

    protected override IEnumerator<Wait?> Steps()
    {
        _context.Commands.PlayerLevelUp();
        _context.Commands.ActivationWindow("window_lobby");
        yield return Wait.EndOfFrame;
        LogUtility.Info($"{Id}: the hall will come later. Last visit = {_oldLastLoginTime}", LogSystemType.SystemInit);
    }
}
