using System.Security.Cryptography;
using System.Text;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using ICSharpCode.SharpZipLib.Zip;
using Archive = ICSharpCode.SharpZipLib.Zip.ZipFile;

/// <summary>Lists in which each element stands once, and walks during which the list may change.</summary>
public static class ListExt
{
    public static void AddContains<T>(this IList<T> list, T item)
    {
        if (!list.Contains(item))
        {
            list.Add(item);
        }
    }

    public static void RemoveContains<T>(this IList<T> list, T item) => list.Remove(item);

    public static void MoveToTop<T>(this IList<T> list, T item)
    {
        list.Remove(item);
        list.Insert(0, item);
    }

    public static void MoveToBottom<T>(this IList<T> list, T item)
    {
        list.Remove(item);
        list.Add(item);
    }

    /// <summary>Also reaches what the action appends.</summary>
    public static void SafeForEach<T>(this IList<T> list, Action<T> action) => list.SafeForEach([], action);

    public static void SafeForEach<T>(this IList<T> list, int excludedIndex, Action<T> action) => list.SafeForEach([excludedIndex], action);

    public static void SafeForEach<T>(this IList<T> list, IReadOnlyCollection<int> excludedIndexes, Action<T> action)
    {
        for (var index = 0; index < list.Count; index++)
        {
            if (!excludedIndexes.Contains(index))
            {
                action(list[index]);
            }
        }
    }

    /// <summary>From the last element to the first; the action may remove its own.</summary>
    public static void SafeForEachRevert<T>(this IList<T> list, Action<T> action)
    {
        for (var index = list.Count - 1; index >= 0; index--)
        {
            action(list[index]);
        }
    }
}

public static class DictionaryExt
{
    /// <summary>An existing value stays.</summary>
    public static void AddContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, TValue value) => map.TryAdd(key, value);

    public static void RemoveContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) => map.Remove(key);

    /// <summary>The default of the type when there is no such key.</summary>
    public static TValue? GetContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) =>
        map.TryGetValue(key, out var value) ? value : default;
}

public static class StringExt
{
    /// <summary>Fills <c>{0}</c>, <c>{1}</c> and so on.</summary>
    public static string Fmt(this string format, params object?[] args) => string.Format(format, args);
}

public static class CameraExt
{
    /// <summary>What the camera sees of the world.</summary>
    public static Box OrthographicBounds(this Camera camera) => camera.View;
}

namespace Systems.Utility
{
    /// <summary>Digests as 32 small hexadecimal digits.</summary>
    public static class Md5
    {
        /// <summary>Of the text in UTF-8.</summary>
        public static string GetHash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

        public static string GetFileHash(string path)
        {
            using var file = File.OpenRead(path);
            return Convert.ToHexStringLower(MD5.HashData(file));
        }
    }

    public static class ZipFile
    {
        /// <summary>Unpacks everything into the folder. An entry that points out of it is left out.</summary>
        public static void UnZip(string folder, byte[] data, string password)
        {
            var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
            using var archive = Open(data, password);
            foreach (ZipEntry entry in archive)
            {
                var path = Path.GetFullPath(Path.Combine(root, entry.Name));
                if (!path.StartsWith(root, StringComparison.Ordinal))
                {
                    EngineLog.Warning($"An archive points out of its folder: {entry.Name}");
                    continue;
                }

                Directory.CreateDirectory(entry.IsDirectory ? path : Path.GetDirectoryName(path)!);
                if (entry.IsFile)
                {
                    using var content = archive.GetInputStream(entry);
                    using var file = File.Create(path);
                    content.CopyTo(file);
                }
            }
        }

        /// <summary>Reads one entry without a file. It fails when there is none, and when the password is wrong.</summary>
        public static byte[] ReadEntry(byte[] data, string name, string password)
        {
            using var archive = Open(data, password);
            var entry = archive.GetEntry(name) ?? throw new ZipException($"The archive has no entry '{name}'");
            using var content = archive.GetInputStream(entry);
            using var bytes = new MemoryStream((int)entry.Size);
            content.CopyTo(bytes);
            return bytes.ToArray();
        }

        /// <summary>An archive with the text as its single entry <c>content.txt</c>.</summary>
        public static byte[] ZipContents(string contents)
        {
            using var bytes = new MemoryStream();
            using (var archive = new ZipOutputStream(bytes))
            {
                archive.PutNextEntry(new ZipEntry("content.txt"));
                archive.Write(Encoding.UTF8.GetBytes(contents));
                archive.CloseEntry();
            }

            return bytes.ToArray();
        }

        private static Archive Open(byte[] data, string password) => new(new MemoryStream(data)) { Password = password };
    }
}

namespace Systems.Systems.Video
{
    /// <summary>Where a video that came with the game lies.</summary>
    public sealed class VideoData(string id)
    {
        public string Url { get; } = Path.Combine(GameLoop.Current.ContentFolder, "Video", id + ".mp4");
    }
}
