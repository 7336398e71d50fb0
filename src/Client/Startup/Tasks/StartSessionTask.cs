/*
 * Notes the last login time, starts the session, offers an app update if one is due, and brings
 * the builds in the player's state up to date. Steps turns version texts into integers and
 * compares the app's version and the state's version with the current one separately. Both
 * SetContext calls must come first, since Steps uses the logic context and the loading model.
 */
using Client.Flow;
using Client.Screens.Meta;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Starts the player's session and migrates the state to this version of the game.</summary>
public sealed class StartSessionTask : RoutineTask,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtion<InitOtherServicesTask>, IDependedCondtion<CreateExplorerTask>
{
    private IClientLogicContext _context = null!;
    private LoadingModel _loading = null!;

    /// <summary>UTC, in Unix seconds; 0 on the first visit.</summary>
    public long OldLastLoginTime { get; private set; }

    public void SetContext(InitLogicTask task) => _context = task.Context;

    public void SetContext(InitGuiServiceTask task) => _loading = task.Loading;

    protected override IEnumerator<Wait?> Steps()
    {
        // Taken before StartSession below, so that it describes the former visit and not this one.
        OldLastLoginTime = DailyReset.GetLastLoginTime(_context);
        DailyReset.StartSession(_context, ElementsManager.Resolve<GamePlatform>().Environment.Now);

        var settings = _context.State.SettingsState;
        var version = _context.Static.SettingsStatic.GameSettings!.AndroidClientVersionCurrent;
        var current = settings.GetIntVersion(version);
        if (settings.GetIntVersion(ElementsManager.Resolve<GamePlatform>().Environment.AppVersion) < current)
        {
            var build = _context.Static.SettingsStatic.Builds.Values.FirstOrDefault(one => one.Version == version);
            // With InStore and Strict both false, the window opens only if Confirm is false too.
            // Either of them being true opens it in its critical form, whatever Confirm says.
            if (build != null && (build.InStore || build.Strict || !build.Confirm))
            {
                var isCritical = build.InStore || build.Strict;
                _context.Commands.SetSession(isCritical ? LogSessionType.UpdateCritical : LogSessionType.UpdateRecomended);
                var hasAnswered = false;
                _loading.SetUpdateData(isCritical ? LoadingModel.State.UpdateCritical : LoadingModel.State.Update, build.Id, () => hasAnswered = true);
                // The player may take any time to answer, so the watchdog is reset while the
                // window is open.
                yield return WaitWithoutTimeout(() => hasAnswered);
            }
        }

        if (settings.GetIntVersion(settings.CurrentVersion.Value) < current)
        {
            _context.Commands.UpdateBuilds();
        }
    }
}
