using System.Text;
using Base;
using Systems.Contracts;
using TurnBasedLogic.Contracts;

namespace Client.Startup;

/// <summary>The JSON of saved values, of the player's state and of all messages: public fields by their names.</summary>
public sealed class RiziVuderSerializator : ISerializator, ILogicSerializator
{
    public string Serialize(object? data) => Json.Write(data);

    public T? Deserialize<T>(string text) => Json.Read<T>(text);

    public object Deserialize(string data, Type type) => Json.Read(Encoding.UTF8.GetBytes(data), type)!;

    T ILogicSerializator.Deserialize<T>(string serialize) => Json.Read<T>(serialize)!;
}
