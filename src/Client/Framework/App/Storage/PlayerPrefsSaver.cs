using Engine.Loop;
using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Stores values as serialised text in the player's preferences.</summary>
public sealed class PlayerPrefsSaver(ISerializator serializator, string? postfix) : ILocalStorageProvider
{
    private readonly PreferenceStore _preferences = GameLoop.Current.Preferences;

    public T? LoadData<T>(string id) =>
        _preferences.GetText(id + postfix) is { Length: > 0 } text ? serializator.Deserialize<T>(text) : default;

    public void SaveData(object? data, string id) => _preferences.SetText(id + postfix, serializator.Serialize(data));
}
