using Base;
using Engine.Loop;
using Engine.Storage;
using RiziVuder.Logic;
using Systems.Systems.Storage;
using Systems.Utility;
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

/// <summary>Where the rules get the design data and the player's state from.</summary>
public sealed class LogicDataStorage : ILogicStorage
{
    private readonly InitSettings _settings;
    private readonly RiziVuderSerializator _serializator = new();
    private readonly PlayerPrefsSaver _records;
    private readonly PreferenceStore _preferences = GameLoop.Current.Preferences;
    private Task<(DesignText Text, byte[]? Packaged)>? _ahead;
    private DesignText? _staticData;
    private string? _currentLocale;

    public LogicDataStorage(InitSettings settings)
    {
        _settings = settings;
        _records = new PlayerPrefsSaver(_serializator, settings.Server.ToString());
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
    public string SavedState => _preferences.GetText(StateKey);

    /// <summary>Reads the design data on another thread, so that the picture moves on.</summary>
    public Task ReadAhead() => _ahead = Task.Run(ReadArchive(_settings.LocaleIndex));

    public T GetStatic<T>()
    {
        if (_staticData == null || _currentLocale != _settings.LocaleIndex)
        {
            _currentLocale = _settings.LocaleIndex;
            Take(_ahead?.GetAwaiter().GetResult() ?? ReadArchive(_currentLocale)());
            _ahead = null;
        }

        return _staticData!.GetStatic<T>();
    }

    /// <summary>Takes a newer archive once it has proved to be whole; else it throws, and everything stays as it was.</summary>
    public void RefreshStatic(byte[] archive)
    {
        var text = DesignText.Open(archive, _settings.LocaleIndex, _settings.ArchivePassword);
        SafeFile.Write(_settings.PathZip, archive);
        _staticData = text;
    }

    public T GetState<T>()
    {
        var text = SavedState is { Length: > 0 } saved ? saved : ClientLogicCreator.CreateDefaultState(_serializator);
        LogUtility.Info("State: " + text, LogSystemType.SystemLogic);
        return _serializator.Deserialize<T>(text)!;
    }

    public T? GetServerState<T>() => default;

    public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState) =>
        _preferences.SetText(StateKey, _serializator.Serialize(clientState));

    /// <summary>The player's own copy, or the one that came with the game if that is newer or the only one that can be read.</summary>
    private Func<(DesignText Text, byte[]? Packaged)> ReadArchive(string locale)
    {
        // The folders belong to the game's thread.
        var (own, packaged, password) = (_settings.PathZip, _settings.BuildPath, _settings.ArchivePassword);
        return () =>
        {
            try
            {
                if (File.Exists(own) && File.GetLastWriteTimeUtc(own) >= File.GetLastWriteTimeUtc(packaged))
                {
                    return (DesignText.Open(File.ReadAllBytes(own), locale, password), null);
                }
            }
            catch (Exception fault)
            {
                EngineLog.Warning($"The design data cannot be read, those that came with the game take their place: {fault.Message}");
            }

            var archive = File.ReadAllBytes(packaged);
            return (DesignText.Open(archive, locale, password), archive);
        };
    }

    private void Take((DesignText Text, byte[]? Packaged) read)
    {
        _staticData = read.Text;
        if (read.Packaged != null)
        {
            // Forgotten first, so that a newer archive is fetched even if the game ends right here.
            var fetched = FetchedArchives;
            fetched.SetTime(_currentLocale!, null);
            FetchedArchives = fetched;
            SafeFile.Write(_settings.PathZip, read.Packaged);
        }
    }

    /// <summary>Parsed once, for all who ask.</summary>
    private sealed class DesignText : IStaticInitializator
    {
        private byte[]? _text;
        private object? _cache;

        /// <summary>Throws unless everything in it is sound.</summary>
        public static DesignText Open(byte[] archive, string locale, string password)
        {
            var text = new DesignText { _text = ZipFile.ReadEntry(archive, $"tmp/content_{locale}.json", password) };
            ClientLogicCreator.GetStaticData(text);
            return text;
        }

        public T GetStatic<T>()
        {
            _cache ??= Json.Read<T>(_text!);
            _text = null;
            return (T)_cache!;
        }
    }
}
