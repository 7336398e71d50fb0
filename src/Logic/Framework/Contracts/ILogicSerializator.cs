/*
 * Converts objects to and from JSON text, by generic or runtime type.
 */
namespace TurnBasedLogic.Contracts;

/// <summary>The host's JSON serializer.</summary>
public interface ILogicSerializator
{
    string Serialize(object obj);

    T Deserialize<T>(string serialize);

    object Deserialize(string data, Type type);
}
