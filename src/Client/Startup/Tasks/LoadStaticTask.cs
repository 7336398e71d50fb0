/*
 * Asks the server which design data it offers and downloads the archive only if it is newer than
 * the one recorded for the current locale. Steps waits a limited time for the offer but as long as
 * needed for the archive, then passes the bytes to LogicDataStorage. A missing or unreadable offer
 * and a failed archive are logged and end the task normally. IsErrorLoad reports only the failed
 * archive.
 */
using Client.Framework.Resources;
using Client.Startup;
using Engine.Loop;
using Systems.Contracts;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Fetches newer design data, if the server has any.</summary>
public sealed class LoadStaticTask : RoutineTask, IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtionContext<LoadSettingsTask>
{
    private INetworkDownloader _downloader = null!;
    private ISerializator _serializator = null!;
    private InitSettings _settings = null!;
    private LogicDataStorage _logicStorage = null!;

    /// <summary>Whether newer data exists but failed to download.</summary>
    public bool IsErrorLoad { get; private set; }

    public void SetContext(InitCommonComponentsTask task)
    {
        _downloader = task.Downloader;
        _serializator = task.Serializator;
    }

    public void SetContext(LoadSettingsTask task)
    {
        _settings = task.Settings;
        _logicStorage = task.LogicStorage;
    }

    protected override IEnumerator<Wait?> Steps()
    {
        // With loading switched off nothing is requested, and IsErrorLoad stays false.
        if (!_settings.IsLoadSettings)
        {
            yield break;
        }

        ILoadMemResult? offer = null;
        // The request is disposed when the wait ends, answered or not. After the 3 seconds of
        // ServerPatienceSeconds, offer may still be null.
        using (_downloader.DownloadFileToMem(_settings.StaticMetaUrl, _ => { }, result => offer = result))
        {
            yield return WaitForServer(() => offer != null);
        }

        var fetched = _logicStorage.FetchedArchives;
        // No readable offer, no entry for the locale and a time equal to the recorded one all stop
        // here. Only a strictly later time leads to a download.
        if (ReadOffer(offer)?.Get(_settings.LocaleIndex) is not { } offered || offered.Time <= fetched.GetTime(_settings.LocaleIndex))
        {
            yield break;
        }

        ILoadMemResult? archive = null;
        _downloader.DownloadFileToMem(_settings.StaticUrl, _ => { }, result => archive = result);
        // The archive may take long, so this wait keeps resetting the watchdog instead of giving
        // up.
        yield return WaitWithoutTimeout(() => archive != null);
        if (TryTake(archive!) is { } fault)
        {
            IsErrorLoad = true;
            LogUtility.Warning(fault, LogSystemType.SystemInit);
            EngineLog.Error($"Данные не были обновлены. Будут взяты файлы из кеша. \nUrl = {_settings.StaticUrl} \nОшибка = {fault}");
            yield break;
        }

        // Recorded only now, so a failed download is retried on the next start.
        fetched.SetTime(_settings.LocaleIndex, offered);
        _logicStorage.FetchedArchives = fetched;
    }

    /// <summary>
    /// Returns null when there is no answer, the answer carries an error, or its text has a bad
    /// format. Other exceptions leave the method and fail the task.
    /// </summary>
    private MetaConfigData? ReadOffer(ILoadMemResult? offer)
    {
        var fault = offer == null ? "The server does not answer" : offer.Error?.Message;
        try
        {
            // A null fault proves that offer is not null, which the dereference below relies on.
            if (fault == null)
            {
                return _serializator.Deserialize<MetaConfigData>(offer!.Message!);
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
    /// Returns the fault's text, or null on success. Exceptions from applying the archive are
    /// turned into text too, so damaged data is handled like a failed download.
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
