namespace Systems.Resource.Core;

/// <summary>Keeps fetched files from one start to the next.</summary>
public interface ICacheProvider
{
    /// <param name="hashed">Whether its file is named by its whole address.</param>
    /// <param name="filePath">Also set when that file belongs to another address.</param>
    bool TryGetCachedFile(string name, string url, bool hashed, out string? filePath);

    void SetCachedFile(string name, string url, string tempFileName, bool hashed, out string filePath);

    void SetCachedData(string name, string url, string json, bool hashed, out string filePath);

    void RemoveCachedFile(string name, string url, bool hashed);
}
