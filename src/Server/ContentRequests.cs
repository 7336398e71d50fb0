using System.IO.Compression;
using Base;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>Serves the built design data and bundles.</summary>
internal sealed class ContentRequests(ServerOptions options)
{
    private readonly string _archives = Path.Combine(options.ContentFolder, "Content");
    private readonly string _bundles = Path.Combine(options.ContentFolder, "bundles");

    public void Map(WebApplication application)
    {
        application.MapGet("/data/{version}/config.json", (string version) => IsOurs(version) ? Results.Text(Json.Write(Offer()), "application/json") : Results.NotFound());
        application.MapGet("/data/{version}/{file}", (string version, string file) => IsOurs(version) ? Send(_archives, file) : Results.NotFound());
        application.MapGet("/upload/bundles/version_{version}.json", (string version) => IsOurs(version) ? Send(_bundles, "version.json") : Results.NotFound());
        application.MapGet("/upload/bundles/manifests/{file}", (string file) => Send(Path.Combine(_bundles, "manifests"), file));
        application.MapGet("/upload/bundles/files/{file}", (string file) => Send(Path.Combine(_bundles, "files"), file));
    }

    private static IResult Send(string folder, string file)
    {
        // The name is untrusted and must not escape the folder.
        var path = Path.Combine(folder, file);
        return Path.GetFileName(file) == file && File.Exists(path) ? Results.File(path, "application/octet-stream") : Results.NotFound();
    }

    // The content may be incompatible with other versions of the game.
    private bool IsOurs(string version) => version == options.Version;

    private Archives Offer() => new()
    {
        Files = new DirectoryInfo(_archives).EnumerateFiles("*.zip").ToDictionary(
            file => Path.GetFileNameWithoutExtension(file.Name),
            file => new Archive { Path = file.Name, Time = ReadBuildTime(file), Size = file.Length }),
    };

    // Some packages give all files the same time, but not what is inside an archive.
    private static long ReadBuildTime(FileInfo file)
    {
        using var archive = ZipFile.OpenRead(file.FullName);
        return new DateTimeOffset(archive.Entries[0].LastWriteTime.DateTime, TimeSpan.Zero).ToUnixTimeSeconds();
    }

    private sealed class Archives
    {
        public Dictionary<string, Archive> Files = [];
    }

    private sealed class Archive
    {
        public string Path = "";
        public long Time;
        public long Size;
    }
}
