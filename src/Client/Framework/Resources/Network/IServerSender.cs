using Engine.Loop;

namespace Client.Framework.Resources;

public interface ISenderSettings
{
    /// <summary>The prefix of each message's path.</summary>
    string ApiUrl { get; }

    int CountTryes { get; }
}

/// <summary>Waits for the server's response.</summary>
public class ProtocolWaiting<TResponse> : IWaitToken
    where TResponse : class, IWebResponce
{
    public bool KeepWaiting { get; protected set; } = true;

    /// <summary>Null until the response arrives, and after a failure.</summary>
    public TResponse? Responce { get; protected set; }

    public bool HasError { get; protected set; }
}

/// <summary>Sends all requests to the game server.</summary>
public interface IServerSender
{
    /// <summary>Returns a token to wait for; other requests may run concurrently.</summary>
    ProtocolWaiting<TResponse> Send<TResponse>(IWebRequest<TResponse> request)
        where TResponse : class, IWebResponce;

    /// <summary>Cancels the previous request. The callback receives null after a failure.</summary>
    void Send<TResponse>(IWebRequest<TResponse> request, Action<TResponse?> onAnswer)
        where TResponse : class, IWebResponce;
}
