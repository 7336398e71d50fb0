/*
 * Creates the sender for the game server, sees to an account and sets up the statistics view. The
 * tasks it depends on hand over the settings, update provider and error controller through
 * SetContext, and Steps needs all three. Steps fills Server first, because Register sends through
 * that property and then stores the account the server answers with.
 */
using Client.Framework.Resources;
using Client.Models;
using Client.Startup;
using Engine.Loop;
using Engine.Templates;
using Server.Protocol;
using Systems.Contracts;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Sets up the connection to the game server, and creates an account if the player has none.</summary>
public sealed class AuthTask : RoutineTask, IDependedCondtionContext<LoadSettingsTask>, IDependedCondtionContext<InitCommonComponentsTask>
{
    private ICoroutineProvider _update = null!;
    private InitSettings _settings = null!;
    private ErrorController _error = null!;

    public IServerSender Server { get; private set; } = null!;

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    public void SetContext(InitCommonComponentsTask task)
    {
        _update = task.UpdateProvider;
        _error = task.Controller;
    }

    protected override IEnumerator<Wait?> Steps()
    {
        Server = ElementsManager.Resolve<GamePlatform>().Network.CreateSender(Loop, new RiziVuderSerializator(), _update, _settings);
        ElementsManager.AddInjectObject(Server);
        _error.SetSender(Server);
        var account = new Account(Loop.Preferences);
        if (!account.IsRegistered)
        {
            // A late answer still counts.
            var registering = Loop.Start(Register(account));
            // Register is a routine of its own, and this wait only watches whether it still runs.
            // The steps below do not look at the account, so a failed registration does not keep
            // them from running.
            yield return WaitForServer(() => !registering.IsRunning);
        }

        var stats = Loop.Assets.Get<Template>("Fps").Create<StatsInfoView>();
        Loop.Scenes.Keep(stats.Object);
        stats.Init();
        ElementsManager.AddGameObject(stats.Object, 0);
    }

    private IEnumerator<Wait?> Register(Account account)
    {
        var answer = Server.Send(new RegisterMessageRequest());
        yield return Wait.Until(() => !answer.KeepWaiting);
        // Id and Secret must both be non-empty and the answer free of errors; an Id with an empty
        // Secret stores nothing.
        if (answer.Responce is { Id.Length: > 0, Secret.Length: > 0 } opened && !answer.HasError)
        {
            account.Store(opened.Id, opened.Secret);
        }
        else
        {
            LogUtility.Warning($"Registration failed; the next start will try again. Status = {answer.Responce?.Status}", LogSystemType.SystemInit);
        }
    }
}
