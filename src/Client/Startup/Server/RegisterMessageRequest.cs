/*
 * Pairs the request for a new account at /user.php with its answer, whose Id and Secret can be
 * null and need checking before use.
 */
using Client.Framework.Resources;

namespace Server.Protocol;

/// <summary>Creates an account.</summary>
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
