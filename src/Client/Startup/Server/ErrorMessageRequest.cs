/*
 * Defines the error report that ErrorController sends, with the account's Id, which is empty
 * before registration, and its answer.
 */
using Client.Framework.Resources;

namespace Server.Protocol;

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
