namespace Client.Framework.Resources;

/// <summary>A message to the game server: its public fields, and the request path.</summary>
public interface IWebRequest<TResponse>
    where TResponse : class, IWebResponce
{
    string GetLocalPath();
}

public interface IWebResponce
{
    /// <summary>Why the server refused, if it did.</summary>
    string? ServerError { get; }
}
