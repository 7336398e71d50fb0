using Base;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Utility;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>The design data of one language, parsed once and shared.</summary>
public sealed class DesignData : IStaticInitializator
{
    private byte[]? _text;
    private object? _cache;

    private DesignData(string locale, byte[] text)
    {
        Locale = locale;
        _text = text;
    }

    public string Locale { get; }

    /// <summary>The archive that shipped with the game, if the player's own one was missing, older or broken.</summary>
    public byte[]? Packaged { get; private init; }

    public static string OwnPath(string dataFolder, string locale) => Path.Combine(dataFolder, $"content_{locale}.zip");

    public static string PackagedPath(string contentFolder, string locale) => Path.Combine(contentFolder, "Content", $"content_{locale}.zip");

    /// <summary>Throws unless the whole archive is valid.</summary>
    public static DesignData Open(byte[] archive, string locale, string password) => Open(archive, locale, password, null);

    /// <summary>May run on any thread, even before the game starts.</summary>
    public static DesignData Read(string dataFolder, string contentFolder, string locale)
    {
        var (own, packaged) = (OwnPath(dataFolder, locale), PackagedPath(contentFolder, locale));
        var password = CommonSettings.Read(contentFolder).ArchivePassword;
        try
        {
            // A new version of the game brings its own data.
            if (File.Exists(own) && File.GetLastWriteTimeUtc(own) >= File.GetLastWriteTimeUtc(packaged))
            {
                return Open(File.ReadAllBytes(own), locale, password);
            }
        }
        catch (Exception fault)
        {
            EngineLog.Warning($"The design data cannot be read; using the packaged archive: {fault.Message}");
        }

        var archive = File.ReadAllBytes(packaged);
        return Open(archive, locale, password, archive);
    }

    public T GetStatic<T>()
    {
        _cache ??= Json.Read<T>(_text!);
        _text = null;
        return (T)_cache!;
    }

    private static DesignData Open(byte[] archive, string locale, string password, byte[]? packaged)
    {
        var data = new DesignData(locale, ZipFile.ReadEntry(archive, $"tmp/content_{locale}.json", password)) { Packaged = packaged };
        ClientLogicCreator.GetStaticData(data);
        return data;
    }
}
