/*
 * Defines four exchanges with the game server, each a request that names its path and the answer
 * that belongs to it. Registering and saving share /user.php and carry different Action values,
 * while errors and ratings have a path of their own. Only the save answer can pass on a fault
 * through ServerError; the others return null there, so their callers have to look at the
 * remaining fields.
 */
using Client.Framework.Resources;
using Systems.Utility;

// The server and earlier versions of the game know these messages by their fields.
namespace Server.Protocol;

/// <summary>Opens an account.</summary>
public sealed class RegisterMessageRequest : IWebRequest<RegisterMessageResponce>
{
    public string Action = "create";

    public string GetLocalPath() => "/user.php";
}

public sealed class RegisterMessageResponce : IWebResponce
{
    public string? Id;
    public string? Status;
    public string? Secret;

    public string? ServerError => null;
}

/// <summary>Hands over the player's state, signed with the account's secret.</summary>
public sealed class SyncMessageRequest : IWebRequest<SyncMessageResponce>
{
    public string Id = "";
    public string Data = "";
    public string MD5Secret = "";
    public string Action = "save";

    /// <summary>
    /// The hash covers id, secret, salt and data joined in exactly this order, so changing the
    /// order changes the signature. Secret and salt have no field here and travel only inside the
    /// hash.
    /// </summary>
    public static SyncMessageRequest Create(string id, string secret, string salt, string data) =>
        new() { Id = id, Data = data, MD5Secret = Md5.GetHash(id + secret + salt + data) };

    public string GetLocalPath() => "/user.php";
}

public sealed class SyncMessageResponce : IWebResponce
{
    public string? Error;
    public string? Status;

    public string? ServerError => Error;
}

public sealed class ErrorMessageRequest : IWebRequest<ErrorMessageResponce>
{
    public string Id = "";
    public string ErrorMessage = "";
    public string? StackTrace;

    public string GetLocalPath() => "/error.php";
}

public sealed class ErrorMessageResponce : IWebResponce
{
    public string? Status;

    public string? ServerError => null;
}

/// <summary>How the player likes the game.</summary>
public sealed class RatingMessageRequest : IWebRequest<RatingMessageResponce>
{
    public string Id = "";
    public int Stars;
    public string Message = "";

    public string GetLocalPath() => "/rating.php";
}

public sealed class RatingMessageResponce : IWebResponce
{
    public string? Status;

    public string? ServerError => null;
}
