using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Stores values as serialised text in the player's preferences.</summary>
public sealed class PlayerPrefsSaver(PreferenceStore preferences, ISerializator serializator, string? postfix) : ILocalStorageProvider
{
    public T? LoadData<T>(string id) =>
        preferences.GetText(id + postfix) is { Length: > 0 } text ? serializator.Deserialize<T>(text) : default;

    public void SaveData(object? data, string id) => preferences.SetText(id + postfix, serializator.Serialize(data));
}
