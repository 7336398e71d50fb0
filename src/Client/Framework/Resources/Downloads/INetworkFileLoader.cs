/*
 * Fetches a resource into memory or a temporary file, then runs the callback.
 */
namespace Systems.Resource.Core;

public interface INetworkFileLoader
{
    void LoadToMemFromNetwork(ILoadMemData data, Action callback);

    void LoadToDiskFromNetwork(ILoadDiskData data, Action? callback);
}
