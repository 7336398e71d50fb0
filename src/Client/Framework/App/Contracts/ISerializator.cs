namespace Systems.Contracts;

/// <summary>Turns plain classes into text and back.</summary>
public interface ISerializator
{
    T? Deserialize<T>(string text);

    string Serialize(object? data);
}
