/*
 * Builds a throwaway content folder on disk, laid out as a server would offer it. The constructor
 * makes the folder and its settings file, Add packs files into one bundle and remembers its
 * description, and Publish writes the remembered descriptions as the manifest of a version. A
 * bundle therefore has to be added before the Publish that should list it. Dispose deletes the
 * whole folder.
 */
using System.Security.Cryptography;
using Base;
using Engine.Assets;
using Engine.Sound;
using Systems.Resource;

namespace Client.Tests.Framework.Resources;

/// <summary>Built content that a test makes up, with the bundles that a server hands out.</summary>
internal sealed class TestContent : IDisposable
{
    private readonly List<BundleInfo> _bundles = [];

    public TestContent()
    {
        Directory.CreateDirectory(Path.Combine(Folder, "Content"));
        Directory.CreateDirectory(Path.Combine(Folder, "pictures"));
        File.WriteAllText(Path.Combine(Folder, "settings.json"), """{"signature_salt":"0123456789abcdef0123456789abcdef","log_token":"letter"}""");
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("content").FullName;

    /// <summary>Packs silent sounds, and as many bytes more as it takes to make it so large.</summary>
    public void AddSounds(string bundle, int version, int bytes, params string[] names) =>
        Add(bundle, version, [.. names.Select(name => ($"sounds/{name}.sound", Sound(name))), ("rest", new byte[bytes])], names);

    /// <summary>
    /// Packs the bundle in memory first, because its entry needs the hash and length of the
    /// finished bytes.
    /// </summary>
    public void Add(string bundle, int version, IReadOnlyList<(string Path, byte[] Content)> files, string[] resources)
    {
        var data = new MemoryStream();
        Bundle.Write(new BinaryWriter(data), files);
        var bytes = data.ToArray();
        Write($"bundles/files/{bundle}.{version}.orvan3d", bytes);
        // Adding an id again replaces its entry, so the next manifest lists one version of each
        // bundle. The older file stays on disk, as the version is part of its name.
        _bundles.RemoveAll(one => one.Id == bundle);
        _bundles.Add(new BundleInfo
        {
            Id = bundle,
            Url = $"/{bundle}.orvan3d",
            Version = version,
            Md5 = Convert.ToHexStringLower(MD5.HashData(bytes)),
            Size = bytes.Length,
            Resources = resources,
        });
    }

    public void Publish(string version)
    {
        // The list is written as it stands now, and version.json then names this manifest by its
        // version.
        Write($"bundles/manifests/content_{version}.json", Json.Write(_bundles));
        Write("bundles/version.json", Json.Write(new Dictionary<string, string> { ["value"] = version }));
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    private void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    private void Write(string path, byte[] bytes)
    {
        var full = Path.Combine(Folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllBytes(full, bytes);
    }

    private static byte[] Sound(string name)
    {
        var data = new MemoryStream();
        SoundFile.Write(new BinaryWriter(data), SoundClip.Silence(name));
        return data.ToArray();
    }
}
