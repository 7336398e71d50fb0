using System.Security.Cryptography;
using Base;
using Engine.Loop;
using Engine.Storage;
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

    /// <summary>The archive that shipped with the game, if the player's own one was missing, broken or from another version of the game.</summary>
    public byte[]? Packaged { get; private init; }

    public static string OwnPath(string dataFolder, string locale) => Path.Combine(dataFolder, $"content_{locale}.zip");

    public static string PackagedPath(string contentFolder, string locale) => Path.Combine(contentFolder, "Content", $"content_{locale}.zip");

    /// <summary>
    /// Notes that the player's own archive belongs to the packaged one, until a new version of the game packages another. File times don't
    /// tell: some packages give all files the same.
    /// </summary>
    public static void Link(string dataFolder, string locale, byte[] packaged) => SafeFile.Write(LinkPath(dataFolder, locale), SHA256.HashData(packaged));

    /// <summary>Throws unless the whole archive is valid.</summary>
    public static DesignData Open(byte[] archive, string locale, string password) => Open(archive, locale, password, null);

    /// <summary>May run on any thread, even before the game starts.</summary>
    public static DesignData Read(string dataFolder, string contentFolder, string locale)
    {
        var packaged = File.ReadAllBytes(PackagedPath(contentFolder, locale));
        var password = CommonSettings.Read(contentFolder).ArchivePassword;
        try
        {
            if (IsLinked(dataFolder, locale, packaged))
            {
                return Open(File.ReadAllBytes(OwnPath(dataFolder, locale)), locale, password);
            }
        }
        catch (Exception fault)
        {
            EngineLog.Warning($"The design data cannot be read; using the packaged archive: {fault.Message}");
        }

        return Open(packaged, locale, password, packaged);
    }

    public T GetStatic<T>()
    {
        _cache ??= Json.Read<T>(_text!);
        _text = null;
        return (T)_cache!;
    }

    private static string LinkPath(string dataFolder, string locale) => Path.Combine(dataFolder, $"content_{locale}.sha256");

    private static bool IsLinked(string dataFolder, string locale, byte[] packaged)
    {
        var link = LinkPath(dataFolder, locale);
        return File.Exists(link) && File.ReadAllBytes(link).AsSpan().SequenceEqual(SHA256.HashData(packaged));
    }

    private static DesignData Open(byte[] archive, string locale, string password, byte[]? packaged)
    {
        var data = new DesignData(locale, ZipFile.ReadEntry(archive, $"tmp/content_{locale}.json", password)) { Packaged = packaged };
        ClientLogicCreator.GetStaticData(data);
        return data;
    }
}
