using Engine.Loop;

namespace Client.Framework.Resources;

public interface ISenderSettings
{
    /// <summary>Stands before the path of each message.</summary>
    string ApiUrl { get; }

    int CountTryes { get; }
}

/// <summary>Waits for the server's answer.</summary>
public class ProtocolWaiting<TResponse> : IWaitToken
    where TResponse : class, IWebResponce
{
    public bool KeepWaiting { get; protected set; } = true;

    /// <summary>Null until it comes, and after a failure.</summary>
    public TResponse? Responce { get; protected set; }

    public bool HasError { get; protected set; }
}

/// <summary>The only way to the game server.</summary>
public interface IServerSender
{
    /// <summary>For callers that wait; others may be under way at the same time.</summary>
    ProtocolWaiting<TResponse> Send<TResponse>(IWebRequest<TResponse> request)
        where TResponse : class, IWebResponce;

    /// <summary>Calls off the request that was sent last. The callback gets null after a failure.</summary>
    void Send<TResponse>(IWebRequest<TResponse> request, Action<TResponse?> onAnswer)
        where TResponse : class, IWebResponce;
}
