/*
 * Reads the common settings, chooses development or production build settings, and loads the
 * design data for the chosen locale. Steps runs as a coroutine: it fills Settings and
 * LogicStorage, settles the server address, then waits for the design data before the texts,
 * notices and loading screen receive it. On a start without accepted terms it also waits for the
 * player. Both SetContext calls must come before Steps, and dependent tasks read the results from
 * the properties.
 */
using Client.DevTools;
using Client.Framework.Resources;
using Client.Models;
using Client.Screens.Meta;
using Client.Services;
using Client.Startup;
using Engine.Loop;
using Engine.Templates;
using RiziVuder.Logic;
using Statistic;
using Systems.Common;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Loads the settings and the design data. It may wait for the player to accept the terms.</summary>
[DisableTaskTimeout]
public sealed class LoadSettingsTask : RoutineTask,
    IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtionContext<InitCommonComponentsTask>
{
    /// <summary>
    /// Preference key. A stored 0 means that the terms must still be shown, and Steps writes 1
    /// after acceptance.
    /// </summary>
    private const string Terms = "terms_1";

    // An address where no server listens.
    private static readonly Uri Nowhere = new("http://127.0.0.1:9");

    private LoadingModel _model = null!;

    public InitSettings Settings { get; private set; } = null!;

    public LogicDataStorage LogicStorage { get; private set; } = null!;

    /// <summary>The packaged archive is an ordinary file on the desktop, so reading it needs no download.</summary>
    public INetworkDownloader Downloader { get; private set; } = null!;

    public void SetContext(InitGuiServiceTask task) => _model = task.Loading;

    public void SetContext(InitCommonComponentsTask task) => Downloader = task.Downloader;

    protected override IEnumerator<Wait?> Steps()
    {
        var platform = ElementsManager.Resolve<GamePlatform>();
        var common = CommonSettings.Read(Loop.ContentFolder);
        LogHandler.Settings = new([.. common.Log.Select(channel => new LogTraceData.Data(channel.Key, channel.Value))]);
        var plugins = new PluginCreateSettings(common);
        IBuildSettings build = LogHandler.IsDevelopment
            ? new DevBuildSettings(Loop.Preferences, platform.Language, plugins)
            : new ProdBuildSettings(platform.Language, plugins);
        // InitSettings and the design data read come after this wait, so they use the build
        // settings as the developer tools left them.
        if (build is DevBuildSettings development)
        {
            yield return Wait.For(DeveloperTools.Open(ElementsManager, development));
        }

        Settings = new InitSettings(Loop, common, build, platform.Environment.AppVersion);
        LogicStorage = new LogicDataStorage(Loop, Settings);
        // Read on another thread, so the opening picture keeps animating.
        var (data, content, locale) = (Loop.Preferences.Folder, Loop.ContentFolder, Settings.LocaleIndex);
        // A read that the platform has already begun is reused only if the selected locale equals
        // the platform's language. Otherwise, or if there is none, a new read starts for the
        // selected locale.
        var reading = Loop.Track((locale == platform.Language ? platform.DesignData : null) ?? Task.Run(() => DesignData.Read(data, content, locale)));
        platform.DesignData = null;
        if (!common.Data.ContainsKey(build.Server))
        {
            // A null task passes at once and a failed one counts as completed, so this wait ends
            // in both cases and AddressOf chooses the fallback.
            yield return Wait.Until(() => platform.OwnServer is null or { IsCompleted: true });
            // The text of a Uri with a bare host ends in a slash, so the literal {0} becomes a
            // path segment to be filled in later.
            common.Data[build.Server] = AddressOf(platform.OwnServer) + "{0}/";
        }

        yield return Wait.Until(() => reading.IsCompleted);
        // The task has completed, so GetResult does not block here. It rethrows the read's own
        // exception, which fails this start-up task.
        LogicStorage.Take(reading.GetAwaiter().GetResult());
        var design = ClientLogicCreator.GetStaticData(LogicStorage);
        var texts = ElementsManager.Resolve<GameContent>().Texts;
        texts.Use(design, Settings.LocaleIndex);
        ShowNotices(platform.Notices, texts);
        ElementsManager.AddInjectObject(new ViewDataHandler(design));
        _model.SetStaticData(design, isInit: false);
        if (Loop.Preferences.GetNumber(Terms) == 0)
        {
            var isAccepted = false;
            _model.SetState(LoadingModel.State.Terms, () => isAccepted = true);
            // The preference is written only after this wait, so a player who quits at the terms
            // is asked again on the next start.
            yield return Wait.Until(() => isAccepted);
            StatisticHandler.Send(new StatEvent("fb_mobile_complete_registration").AddParam("fb_registration_method", "Registration"));
            Loop.Preferences.SetNumber(Terms, 1);
        }

        _model.SetState(LoadingModel.State.Common, null);
    }

    private void ShowNotices(Notices notices, GameTexts texts)
    {
        var view = Loop.Assets.Get<Template>("Gui/Notice").Create<NoticeView>();
        view.Init(notices, texts);
        view.Object.Add<SavingWatch>().Init(notices);
        Loop.Scenes.Keep(view.Object);
        ElementsManager.AddGameObject(view.Object, 0);
    }

    private static Uri AddressOf(Task<Uri>? server)
    {
        // A null, failed or cancelled task does not match, so reading Result can neither block nor
        // throw.
        if (server is { IsCompletedSuccessfully: true })
        {
            return server.Result;
        }

        LogUtility.Warning($"The game has no server: {server?.Exception?.GetBaseException().Message ?? "none was started"}", LogSystemType.SystemInit);
        return Nowhere;
    }
}
