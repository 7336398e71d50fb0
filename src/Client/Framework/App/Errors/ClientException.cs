namespace Client.Framework.App;

/// <summary>The client has found something that must not be, such as an id that does not exist.</summary>
public sealed class ClientException(string message) : Exception(message);
