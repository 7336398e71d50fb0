namespace Client.Framework.App;

/// <summary>Thrown when the client finds an invalid state, such as an id that does not exist.</summary>
public sealed class ClientException(string message) : Exception(message);
