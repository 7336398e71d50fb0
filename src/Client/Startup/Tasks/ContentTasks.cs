/*
 * Takes the start from the settings file to usable design data in two tasks. LoadSettingsTask
 * builds the settings and the storage, reads the design data on another thread, makes sure the
 * server has an address and waits for the terms. LoadStaticTask receives the same settings and
 * storage, asks the server for the time of its data and refreshes the storage if they are newer
 * than the last fetched archive. A failed download ends its steps with a warning and leaves the
 * recorded time as it was.
 */
using Client.Framework.Resources;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Logic;
using Statistic;
using Systems.Common;
using Systems.Contracts;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Finds the settings and the design data. It may wait for the player to accept the terms.</summary>
[DisableTaskTimeout]
public sealed class LoadSettingsTask : RoutineTask, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtion<InitCommonComponentsTask>
{
    /// <summary>
    /// Key of the preference that remembers the acceptance: 0 means the player is asked, 1 that the
    /// terms were accepted. Another key would have its own answer and so ask again.
    /// </summary>
    private const string Terms = "terms_1";

    // Nobody answers there.
    private static readonly Uri Nowhere = new("http://127.0.0.1:9");

    private ILoadingModel _model = null!;

    public InitSettings Settings { get; private set; } = null!;

    public LogicDataStorage LogicStorage { get; private set; } = null!;

    public void SetContext(InitGuiServiceTask task) => _model = task.Loading;

    protected override IEnumerator<Wait?> Steps()
    {
        var loop = GameLoop.Current;
        var platform = ElementsManager.Resolve<GamePlatform>();
        var common = CommonSettings.Read(loop.ContentFolder);
        LogHandler.Settings = new([.. common.Log.Select(channel => new LogTraceData.Data(channel.Key, channel.Value))]);
        var build = new ProdBuildSettings(platform.Language, new PluginCreateSettings(common));
        Settings = new InitSettings(common, build, platform.Environment.AppVersion);
        LogicStorage = new LogicDataStorage(Settings);
        // On another thread, so that the opening picture moves on.
        var (data, content, locale) = (loop.Preferences.Folder, loop.ContentFolder, Settings.LocaleIndex);
        // A read that the platform has already begun is used instead of starting a second one. The
        // lambda gets folders and locale as plain values, so the other thread touches neither the
        // loop nor the settings.
        var reading = platform.DesignData ?? Task.Run(() => DesignData.Read(data, content, locale));
        platform.DesignData = null;
        if (!common.Data.ContainsKey(build.Server))
        {
            // IsCompleted is also true for a server that failed to start, so this wait ends then
            // too and AddressOf sorts out the result.
            yield return Wait.Until(() => platform.OwnServer is null or { IsCompleted: true });
            // The text of a Uri with only a host ends in a slash, so the added part gives a path
            // such as /data/ once GetBaseUrl fills in the prefix. Settings holds the same
            // dictionary and builds its addresses when read, so this late entry still counts.
            common.Data[build.Server] = AddressOf(platform.OwnServer) + "{0}/";
        }

        yield return Wait.Until(() => reading.IsCompleted);
        // The task is complete, so this does not block; if the read failed, its own exception is
        // thrown here, not an AggregateException.
        LogicStorage.Take(reading.GetAwaiter().GetResult());
        // Not final, because LoadStaticTask runs after this task and may still refresh the
        // storage.
        _model.SetStaticData(ClientLogicCreator.GetStaticData(LogicStorage), isFinal: false);
        if (loop.Preferences.GetNumber(Terms) == 0)
        {
            var isAccepted = false;
            _model.SetState(ILoadingModel.State.Terms, () => isAccepted = true);
            yield return Wait.Until(() => isAccepted);
            StatisticHandler.Send(new StatEvent("fb_mobile_complete_registration").AddParam("fb_registration_method", "Registration"));
            loop.Preferences.SetNumber(Terms, 1);
        }

        _model.SetState(ILoadingModel.State.Common, null);
    }

    /// <summary>
    /// Gives an address in every case, so that the dictionary gets its entry; without one
    /// GetBaseUrl would throw for this server.
    /// </summary>
    private static Uri AddressOf(Task<Uri>? server)
    {
        if (server is { IsCompletedSuccessfully: true })
        {
            return server.Result;
        }

        LogUtility.Warning($"The game has no server: {server?.Exception?.GetBaseException().Message ?? "none was started"}", LogSystemType.SystemInit);
        return Nowhere;
    }
}

/// <summary>Fetches newer design data, if the server has any.</summary>
public sealed class LoadStaticTask : RoutineTask, IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtionContext<LoadSettingsTask>
{
    private INetworkDownloader _downloader = null!;
    private ISerializator _serializator = null!;
    private InitSettings _settings = null!;
    private LogicDataStorage _logicStorage = null!;

    /// <summary>There are newer data, but they did not arrive.</summary>
    public bool IsErrorLoad { get; private set; }

    public void SetContext(InitCommonComponentsTask task) => (_downloader, _serializator) = (task.Downloader, task.Serializator);

    public void SetContext(LoadSettingsTask task) => (_settings, _logicStorage) = (task.Settings, task.LogicStorage);

    protected override IEnumerator<Wait?> Steps()
    {
        // Null means that the answer is still pending; the callback fills it in and so ends the
        // wait.
        ILoadResult? offer = null;
        _downloader.DownloadFileToMem(_settings.StaticMetaUrl, _ => { }, result => offer = result);
        yield return Patiently(() => offer != null);
        var fetched = _logicStorage.FetchedArchives;
        // Stops if the offer is unreadable, has nothing for this language or is not newer. With
        // 100 recorded, an offer of 100 stops here and one of 101 is fetched.
        if (ReadOffer((ILoadMemResult)offer!)?.Get(_settings.LocaleIndex) is not { } offered || offered.Time <= fetched.GetTime(_settings.LocaleIndex))
        {
            yield break;
        }

        ILoadMemResult? archive = null;
        _downloader.DownloadFileToMem(_settings.StaticUrl, _ => { }, result => archive = result);
        yield return Patiently(() => archive != null);
        if (TryTake(archive!) is { } fault)
        {
            // Set only once newer data were offered; an unreadable offer ends the steps earlier
            // and leaves it false.
            IsErrorLoad = true;
            LogUtility.Warning(fault, LogSystemType.SystemInit);
            EngineLog.Error($"Данные не были обновлены. Будут взяты файлы из кеша. \nUrl = {_settings.StaticUrl} \nОшибка = {fault}");
            yield break;
        }

        // Noted only now, so that what did not arrive is fetched with the next start.
        fetched.SetTime(_settings.LocaleIndex, offered);
        _logicStorage.FetchedArchives = fetched;
    }

    private MetaConfigData? ReadOffer(ILoadMemResult offer)
    {
        var fault = offer.Error?.Message;
        try
        {
            if (fault == null)
            {
                // Reached only without a download error, as Message is taken to be present. A
                // malformed text becomes a warning and a null offer.
                return _serializator.Deserialize<MetaConfigData>(offer.Message!);
            }
        }
        catch (FormatException exception)
        {
            fault = exception.Message;
        }

        LogUtility.Warning(fault, LogSystemType.SystemInit);
        return null;
    }

    /// <summary>
    /// Returns null on success and the fault's text otherwise. Whatever RefreshStatic throws
    /// becomes such a text, so a broken archive does not break off the steps.
    /// </summary>
    private string? TryTake(ILoadMemResult archive)
    {
        if (archive.Error != null)
        {
            return archive.Error.Message;
        }

        try
        {
            _logicStorage.RefreshStatic(archive.Bytes!);
            return null;
        }
        catch (Exception fault)
        {
            return fault.Message;
        }
    }
}
