using System.Security.Cryptography;
using System.Text;
using Engine.Loop;
using Engine.Storage;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Resource.Core.Remote;

/// <summary>A folder of cached files with an index. A file is valid only for the URL it was downloaded from.</summary>
public sealed class RemoteCacheProvider : ICacheProvider, IDisposable
{
    public const string CacheMapFile = "CacheMap.json";

    private readonly GameLoop _loop;
    private readonly ISerializator _serializator;
    private readonly string _cachePath;
    private readonly Dictionary<string, string> _cachedMap;
    private Task _writing = Task.CompletedTask;
    private string? _unwritten;

    public RemoteCacheProvider(GameLoop loop, ISerializator serializator, string cachePath)
    {
        _loop = loop;
        _serializator = serializator;
        _cachePath = cachePath;
        LogHandler.Log("Check cache path " + cachePath, LogPriority.Info, LogSystemType.Default);
        if (!Directory.Exists(cachePath))
        {
            LogHandler.Log("Create cache path " + cachePath, LogPriority.Info, LogSystemType.Default);
            CreateFolder(cachePath);
        }

        DeletePartialDownloads(GetTempFolder(loop.Preferences.Folder));
        _cachedMap = ReadMap().Where(entry => File.Exists(entry.Value)).ToDictionary();
    }

    public string CacheMapFilePath => Path.Combine(_cachePath, CacheMapFile);

    /// <summary>Returns a temporary path for a download in progress.</summary>
    public static string CreateTempPath(string dataFolder)
    {
        var folder = GetTempFolder(dataFolder);
        CreateFolder(folder);
        return Path.Combine(folder, Guid.NewGuid().ToString());
    }

    public static string Md5Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(text)));

    /// <summary>The game's own server can have another port at each start, so the name does not depend on the host.</summary>
    public string GetFileName(string url, bool hashed) => Path.Combine(_cachePath, hashed ? Md5Hash(WithoutHost(url)) : Path.GetFileName(url));

    public bool TryGetCachedFile(string name, string url, bool hashed, out string? filePath) =>
        _cachedMap.TryGetValue(name, out filePath) && filePath == GetFileName(url, hashed);

    public void SetCachedFile(string name, string url, string tempFileName, bool hashed, out string filePath)
    {
        filePath = GetFileName(url, hashed);
        // An older file there may be the damaged one that this one replaces.
        File.Move(tempFileName, filePath, overwrite: true);
        Remember(name, filePath);
    }

    public void SetCachedData(string name, string url, string json, bool hashed, out string filePath)
    {
        var temp = CreateTempPath(_loop.Preferences.Folder);
        File.WriteAllText(temp, json);
        SetCachedFile(name, url, temp, hashed, out filePath);
    }

    public void RemoveCachedFile(string name, string url, bool hashed)
    {
        if (TryGetCachedFile(name, url, hashed, out var filePath))
        {
            _cachedMap.Remove(name);
            File.Delete(filePath!);
        }
    }

    public void Dispose() => _writing.Wait();

    private static string WithoutHost(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) ? address.PathAndQuery : url;

    private static string GetTempFolder(string dataFolder) => Path.Combine(dataFolder, "Cache", "Temp");

    // If the folder cannot be created, individual downloads fail and the game continues.
    private static void CreateFolder(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            LogHandler.Log($"The cache folder {path} cannot be created: {fault.Message}", LogPriority.Warning, LogSystemType.SystemResources);
        }
    }

    // Deletes partial downloads left behind when the game was killed.
    private static void DeletePartialDownloads(string folder)
    {
        try
        {
            if (Directory.Exists(folder))
            {
                Directory.Delete(folder, recursive: true);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            LogHandler.Log($"{folder} cannot be emptied: {fault.Message}", LogPriority.Warning, LogSystemType.SystemResources);
        }
    }

    private Dictionary<string, string> ReadMap()
    {
        try
        {
            return File.Exists(CacheMapFilePath) ? _serializator.Deserialize<Dictionary<string, string>>(File.ReadAllText(CacheMapFilePath)) ?? [] : [];
        }
        catch (Exception fault) when (fault is FormatException or IOException or UnauthorizedAccessException)
        {
            LogHandler.Log($"{CacheMapFilePath} cannot be read, everything is fetched again: {fault.Message}", LogPriority.Warning, LogSystemType.SystemResources);
            return [];
        }
    }

    // Does not block the frame on disk writes. If the process is killed before an entry is saved, the file is just downloaded again.
    private void Remember(string name, string filePath)
    {
        _cachedMap[name] = filePath;
        _unwritten = _serializator.Serialize(_cachedMap);
        _writing = _loop.Track(_writing.ContinueWith(_ => WriteMap(), TaskScheduler.Default));
    }

    private void WriteMap()
    {
        if (Interlocked.Exchange(ref _unwritten, null) is not { } map)
        {
            return;
        }

        try
        {
            SafeFile.Write(CacheMapFilePath, Encoding.UTF8.GetBytes(map));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            LogHandler.Log($"The cache index cannot be written: {fault.Message}", LogPriority.Warning, LogSystemType.SystemResources);
        }
    }
}
