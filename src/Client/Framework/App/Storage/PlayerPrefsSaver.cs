/*
 * Turns values into text through the given serializer and keeps them in the preference store under
 * the id joined with the postfix, so loading needs the same id and postfix as saving.
 */
using Engine.Loop;
using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Stores values as serialised text in the player's preferences.</summary>
public sealed class PlayerPrefsSaver(PreferenceStore preferences, ISerializator serializator, string? postfix) : ILocalStorageProvider
{
    /// <summary>An unreadable value counts as absent.</summary>
    public T? LoadData<T>(string id)
    {
        try
        {
            // Null or empty text yields default without reaching the serializer.
            return preferences.GetText(id + postfix) is { Length: > 0 } text ? serializator.Deserialize<T>(text) : default;
        }
        catch (FormatException fault)
        {
            EngineLog.Warning($"The preference '{id + postfix}' is unreadable and counts as absent: {fault.Message}");
            return default;
        }
    }

    public void SaveData(object? data, string id) => preferences.SetText(id + postfix, serializator.Serialize(data));
}
