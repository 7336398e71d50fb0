/*
 * Converts values to binary XML and back for the storage providers. TryWrite and Read share one
 * set of serialiser settings and one list of expected faults, but treat a fault differently:
 * TryWrite logs it and returns null, while Read logs it and throws it on to the caller.
 */
using System.Runtime.Serialization;
using System.Xml;
using Engine.Loop;

namespace Systems.Systems.Storage;

/// <summary>Serialises a value and everything it references to bytes; null becomes an empty array.</summary>
internal static class StoredValue
{
    /// <summary>
    /// Objects referenced twice are written once and linked, so shared and circular references
    /// survive a round trip.
    /// </summary>
    private static readonly DataContractSerializerSettings Settings = new() { PreserveObjectReferences = true };

    /// <summary>Returns null when the value cannot be serialised, so the previously stored value is kept.</summary>
    public static byte[]? TryWrite(object? data)
    {
        using var bytes = new MemoryStream();
        if (data == null)
        {
            return [];
        }

        try
        {
            // The writer is disposed at the end of the try block, which flushes its buffer into
            // the stream before ToArray reads it.
            using var writer = XmlDictionaryWriter.CreateBinaryWriter(bytes);
            // Uses the runtime type of the value, so Read must be given a T with a matching data
            // contract.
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
        if (bytes.Length == 0)
        {
            return default;
        }

        try
        {
            using var reader = XmlDictionaryReader.CreateBinaryReader(bytes, XmlDictionaryReaderQuotas.Max);
            return (T?)new DataContractSerializer(typeof(T), Settings).ReadObject(reader);
        }
        catch (Exception fault) when (IsSerializationFault(fault))
        {
            EngineLog.Error("Failed to deserialize. Reason: " + fault.Message);
            throw;
        }
    }

    /// <summary>
    /// Other exceptions pass through both methods without being logged.
    /// </summary>
    private static bool IsSerializationFault(Exception fault) => fault is SerializationException or InvalidDataContractException or XmlException;
}
