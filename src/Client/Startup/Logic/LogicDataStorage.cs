using System.Diagnostics.CodeAnalysis;
using Engine.Loop;
using Engine.Storage;
using RiziVuder.Logic;
using Systems.Systems.Storage;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>What the content server offers: the publication time of each archive.</summary>
public sealed class MetaConfigData
{
    public Dictionary<string, ContentData>? Files = [];

    public long GetTime(string locale) => Get(locale)?.Time ?? 0;

    public void SetTime(string locale, ContentData? data)
    {
        Files ??= [];
        Files.Remove(NameOf(locale));
        if (data != null)
        {
            Files[NameOf(locale)] = data;
        }
    }

    public ContentData? Get(string locale) => Files?.GetValueOrDefault(NameOf(locale));

    private static string NameOf(string locale) => "content_" + locale;

    public sealed class ContentData
    {
        public string? Path;

        /// <summary>Larger is newer.</summary>
        public long Time;

        public long Size;
    }
}

/// <summary>Supplies the logic with the design data and the player's state.</summary>
public sealed class LogicDataStorage : ILogicStorage
{
    private readonly string _contentFolder;
    private readonly InitSettings _settings;
    private readonly RiziVuderSerializator _serializator = new();
    private readonly PlayerPrefsSaver _records;
    private readonly PreferenceStore _preferences;
    private DesignData? _staticData;
    private string? _otherState;

    public LogicDataStorage(GameLoop loop, InitSettings settings)
    {
        _contentFolder = loop.ContentFolder;
        _preferences = loop.Preferences;
        _settings = settings;
        _records = new PlayerPrefsSaver(_preferences, _serializator, settings.Server.ToString());
    }

    private string StateKey => "state" + _settings.Server;

    private string RecordKey => "configs_" + _settings.Server;

    /// <summary>Which archives were fetched, and how new they are.</summary>
    public MetaConfigData FetchedArchives
    {
        get => _records.LoadData<MetaConfigData>(RecordKey) ?? new();
        set => _records.SaveData(value, RecordKey);
    }

    /// <summary>Exactly as it was saved; empty before the first command.</summary>
    public string SavedState => _preferences.GetText(StateKey, _preferences.Has(StateKey) ? "not a text" : "");

    public T GetStatic<T>()
    {
        LazyLoadStrStatic();
        return _staticData!.GetStatic<T>();
    }

    /// <summary>Reads the archive, unless the design data of the current locale are already in memory.</summary>
    public void LazyLoadStrStatic()
    {
        if (_staticData?.Locale != _settings.LocaleIndex)
        {
            Take(DesignData.Read(_preferences.Folder, _contentFolder, _settings.LocaleIndex));
        }
    }

    /// <summary>Accepts design data that was read in advance.</summary>
    public void Take(DesignData data)
    {
        _staticData = data;
        if (data.Packaged != null)
        {
            // Clear the record first, so a newer archive is downloaded even if the game exits right here.
            var fetched = FetchedArchives;
            fetched.SetTime(data.Locale, null);
            FetchedArchives = fetched;
            try
            {
                SafeFile.Write(_settings.PathZip, data.Packaged);
                DesignData.Link(_preferences.Folder, data.Locale, data.Packaged);
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                LogUtility.Warning($"The design data cannot be copied; using the packaged archive: {fault.Message}", LogSystemType.SystemInit);
            }
        }
    }

    /// <summary>Switches to a newer archive after validating it; otherwise throws and changes nothing.</summary>
    public void RefreshStatic(byte[] archive)
    {
        var data = DesignData.Open(archive, _settings.LocaleIndex, _settings.ArchivePassword);
        SafeFile.Write(_settings.PathZip, archive);
        _staticData = data;
    }

    /// <summary>Set if the saved state had to be replaced.</summary>
    public PreferenceLoss? Loss { get; private set; }

    /// <summary>
    /// Runs <paramref name="load"/>, which reads the state. A state that is unreadable or not whole, as that of a new player, is replaced by
    /// the newest whole copy, and kept under another key. Without any copy a state that is not whole is used all the same, and an unreadable
    /// one gives way to a new game.
    /// </summary>
    public T LoadOrStartAnew<T>(Func<T> load, Func<T, bool> isWhole)
    {
        T loaded;
        var problem = "";
        try
        {
            loaded = load();
            if (isWhole(loaded))
            {
                return loaded;
            }
        }
        catch (Exception fault) when (SavedState != "")
        {
            // If a new player fails too, the fault lies elsewhere, and the saved game stays untouched.
            loaded = LoadFrom("", load);
            problem = fault.Message;
        }

        foreach (var copy in _preferences.ReadCopies(StateKey).Where(copy => copy.Text != SavedState))
        {
            if (TryLoadFrom(copy.Text, load, out var restored) && isWhole(restored))
            {
                Replace(copy.Text, copy.CopyTimeUtc, problem);
                return restored;
            }
        }

        if (problem != "")
        {
            Replace("", null, problem);
        }

        return loaded;
    }

    public T GetState<T>()
    {
        var text = (_otherState ?? SavedState) is { Length: > 0 } saved ? saved : ClientLogicCreator.CreateDefaultState(_serializator);
        LogUtility.Info("State: " + text, LogSystemType.SystemLogic);
        return _serializator.Deserialize<T>(text)!;
    }

    public T? GetServerState<T>() => default;

    public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState) =>
        _preferences.SetText(StateKey, _serializator.Serialize(clientState));

    private T LoadFrom<T>(string state, Func<T> load)
    {
        _otherState = state;
        try
        {
            return load();
        }
        finally
        {
            _otherState = null;
        }
    }

    private bool TryLoadFrom<T>(string state, Func<T> load, [MaybeNullWhen(false)] out T loaded)
    {
        try
        {
            loaded = LoadFrom(state, load);
            return true;
        }
        catch (Exception fault)
        {
            EngineLog.Warning($"A copy of the saved game is unreadable too: {fault.Message}");
            loaded = default;
            return false;
        }
    }

    private void Replace(string state, DateTime? copyTimeUtc, string problem)
    {
        var fault = "missing";
        if (SavedState != "")
        {
            var key = Enumerable.Range(1, int.MaxValue).Select(number => $"{StateKey}.damaged{number}").First(one => !_preferences.Has(one));
            _preferences.SetText(key, SavedState);
            fault = $"{(problem == "" ? "not whole" : $"unreadable ({problem})")} and was kept as the preference '{key}'";
        }

        _preferences.SetText(StateKey, state);
        Loss = new PreferenceLoss(copyTimeUtc);
        EngineLog.Error($"The saved game is {fault}; {(copyTimeUtc == null ? "a new game begins" : $"the copy of {copyTimeUtc:u} was loaded")}");
    }
}
