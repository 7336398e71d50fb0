namespace Systems.Contracts;

/// <summary>Serialises plain classes to text and back.</summary>
public interface ISerializator
{
    T? Deserialize<T>(string text);

    string Serialize(object? data);
}
