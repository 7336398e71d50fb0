/*
 * Carries one save of the player's state to /user.php; SyncStateController sends it and treats a
 * non-empty ServerError as a failed upload.
 */
using Client.Framework.Resources;
using Systems.Utility;

namespace Server.Protocol;

/// <summary>Uploads the player's state, signed with the account's secret.</summary>
public sealed class SyncMessageRequest : IWebRequest<SyncMessageResponce>
{
    public string Id = "";
    public string Data = "";
    public string MD5Secret = "";
    public string Action = "save";

    /// <summary>
    /// Secret and salt enter only the hash, which joins id, secret, salt and data in this order.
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
