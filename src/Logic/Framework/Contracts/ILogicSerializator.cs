namespace TurnBasedLogic.Contracts;

/// <summary>The host's writer and reader of JSON.</summary>
public interface ILogicSerializator
{
    string Serialize(object obj);

    T Deserialize<T>(string serialize);

    object Deserialize(string data, Type type);
}
