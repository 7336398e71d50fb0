using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Stores values as bytes in the player's preferences and flushes immediately, so they survive a power cut.</summary>
public sealed class ByteSaver(PreferenceStore preferences, string? postfix = null) : ILocalStorageProvider
{
    public T? LoadData<T>(string id) => StoredValue.Read<T>(Convert.FromBase64String(preferences.GetText(id + postfix)));

    public void SaveData(object? data, string id)
    {
        if (StoredValue.TryWrite(data) is { } bytes)
        {
            preferences.SetText(id + postfix, Convert.ToBase64String(bytes));
            preferences.Flush();
        }
    }
}
