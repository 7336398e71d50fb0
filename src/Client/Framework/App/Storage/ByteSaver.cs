using Engine.Loop;
using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Stores values as bytes in the player's preferences and flushes immediately, so they survive a power cut.</summary>
public sealed class ByteSaver(string? postfix = null) : ILocalStorageProvider
{
    private readonly PreferenceStore _preferences = GameLoop.Current.Preferences;

    public T? LoadData<T>(string id) => StoredValue.Read<T>(Convert.FromBase64String(_preferences.GetText(id + postfix)));

    public void SaveData(object? data, string id)
    {
        if (StoredValue.TryWrite(data) is { } bytes)
        {
            _preferences.SetText(id + postfix, Convert.ToBase64String(bytes));
            _preferences.Flush();
        }
    }
}
