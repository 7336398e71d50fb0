/*
 * Maps an id to a .bin file in the given folder, with StoredValue turning values into bytes and
 * back.
 */
using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Keeps each value in a file of its own.</summary>
public sealed class ByteFileSaver(string folder) : ILocalStorageProvider
{
    public T? LoadData<T>(string id) => File.Exists(PathOf(id)) ? StoredValue.Read<T>(File.ReadAllBytes(PathOf(id))) : default;

    public void SaveData(object? data, string id)
    {
        // Saving null still writes an empty file, which loads as the default value.
        if (StoredValue.TryWrite(data) is { } bytes)
        {
            SafeFile.Write(PathOf(id), bytes);
        }
    }

    private string PathOf(string id) => Path.Combine(folder, id + ".bin");
}
