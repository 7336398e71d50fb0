/*
 * Pairs the rating post to /rating.php with its answer; ServerError is null whatever Status holds,
 * so a caller sees a refusal only in Status.
 */
using Client.Framework.Resources;

namespace Server.Protocol;

/// <summary>Sends the player's rating of the game.</summary>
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
