/*
 * Turns an address into a local file path, either by passing it through unchanged or by
 * downloading it into a cache folder on first use.
 */
using Client.Framework.Resources;
using Systems.Resource.Core.Remote;
using Systems.Utility;

namespace Systems.Resource.Core.Client;

/// <summary>Finds the file behind an address.</summary>
public interface IFileLoader
{
    void LoadFile(string url, Action<string> callback);
}

public sealed class LocalFileLoader : IFileLoader
{
    public void LoadFile(string url, Action<string> callback) => callback(url);
}

/// <summary>Fetches each file once.</summary>
public sealed class NetworkFileLoader(string dataFolder, INetworkDownloader network) : IFileLoader
{
    public void LoadFile(string url, Action<string> callback)
    {
        // Hashing gives any address a valid file name. New content under an old address is not
        // fetched again.
        var target = Path.Combine(dataFolder, "Cache", Md5.GetHash(url));
        if (File.Exists(target))
        {
            callback(target);
            return;
        }

        network.DownloadFileToDisk(url, RemoteCacheProvider.CreateTempPath(dataFolder), _ => { }, result =>
        {
            // The downloader has reported why.
            if (result.Error == null)
            {
                // Moved only when complete, so an existing target is a finished download.
                // Overwriting lets two simultaneous requests for one address both succeed.
                File.Move(result.FileName!, target, overwrite: true);
                callback(target);
            }
        });
    }
}
