/*
 * Offers three interchangeable stores behind one interface, which differ in where and how a value
 * is kept. The first leaves the format to the injected serializer and writes text to the
 * preferences. The other two share StoredValue, which turns an object graph into binary XML; one
 * keeps those bytes as Base64 text in the preferences, the other in a file.
 */
using System.Runtime.Serialization;
using System.Xml;
using Engine.Loop;
using Engine.Storage;
using Systems.Contracts;

namespace Systems.Systems.Storage;

/// <summary>Keeps values among the player's preferences, as text that the serializer writes.</summary>
public sealed class PlayerPrefsSaver(ISerializator serializator, string? postfix) : ILocalStorageProvider
{
    private readonly PreferenceStore _preferences = GameLoop.Current.Preferences;

    public T? LoadData<T>(string id) =>
        _preferences.GetText(id + postfix) is { Length: > 0 } text ? serializator.Deserialize<T>(text) : default;

    public void SaveData(object? data, string id) => _preferences.SetText(id + postfix, serializator.Serialize(data));
}

/// <summary>Keeps values among the player's preferences, as bytes; they outlive a power cut at once.</summary>
public sealed class ByteSaver(string? postfix = null) : ILocalStorageProvider
{
    private readonly PreferenceStore _preferences = GameLoop.Current.Preferences;

    public T? LoadData<T>(string id) => StoredValue.Read<T>(Convert.FromBase64String(_preferences.GetText(id + postfix)));

    public void SaveData(object? data, string id)
    {
        // An empty array is not null, so saving null passes this test and overwrites the old value
        // with empty text, while a failed write leaves it untouched.
        if (StoredValue.TryWrite(data) is { } bytes)
        {
            _preferences.SetText(id + postfix, Convert.ToBase64String(bytes));
            _preferences.Flush();
        }
    }
}

/// <summary>Keeps each value in a file of its own.</summary>
public sealed class ByteFileSaver : ILocalStorageProvider
{
    private readonly string _folder = GameLoop.Current.Preferences.Folder;

    /// <summary>
    /// A value that was never saved has no file and loads as default.
    /// </summary>
    public T? LoadData<T>(string id) => File.Exists(PathOf(id)) ? StoredValue.Read<T>(File.ReadAllBytes(PathOf(id))) : default;

    public void SaveData(object? data, string id)
    {
        if (StoredValue.TryWrite(data) is { } bytes)
        {
            SafeFile.Write(PathOf(id), bytes);
        }
    }

    private string PathOf(string id) => Path.Combine(_folder, id + ".bin");
}

/// <summary>A value with everything that it refers to, as bytes; nothing is no bytes.</summary>
internal static class StoredValue
{
    /// <summary>
    /// An object that is referred to twice is written once and restored as one object, which also
    /// lets cycles through. Reading and writing must share these settings.
    /// </summary>
    private static readonly DataContractSerializerSettings Settings = new() { PreserveObjectReferences = true };

    /// <summary>Null when the value cannot be written: what was stored before then stays.</summary>
    public static byte[]? TryWrite(object? data)
    {
        using var bytes = new MemoryStream();
        if (data == null)
        {
            return [];
        }

        try
        {
            // The writer is disposed when the try block ends, which flushes it, so the buffer is
            // complete before ToArray copies it.
            using var writer = XmlDictionaryWriter.CreateBinaryWriter(bytes);
            new DataContractSerializer(data.GetType(), Settings).WriteObject(writer, data);
        }
        catch (Exception fault) when (IsSerializationFault(fault))
        {
            EngineLog.Error("Failed to serialize. Reason: " + fault.Message);
            return null;
        }

        return bytes.ToArray();
    }

    public static T? Read<T>(byte[] bytes)
    {
        // Mirrors the empty array that TryWrite returns for null; an int, for example, loads as 0.
        if (bytes.Length == 0)
        {
            return default;
        }

        try
        {
            using var reader = XmlDictionaryReader.CreateBinaryReader(bytes, XmlDictionaryReaderQuotas.Max);
            // T has to match the data contract of the runtime type that was written, as that type
            // named the root element.
            return (T?)new DataContractSerializer(typeof(T), Settings).ReadObject(reader);
        }
        catch (Exception fault) when (IsSerializationFault(fault))
        {
            EngineLog.Error("Failed to deserialize. Reason: " + fault.Message);
            // Unlike a failed write, a failed read reaches the caller after it has been logged.
            throw;
        }
    }

    private static bool IsSerializationFault(Exception fault) => fault is SerializationException or InvalidDataContractException or XmlException;
}
