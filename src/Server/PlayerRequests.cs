using System.Security.Cryptography;
using System.Text;
using Base;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>The fields of all player requests; each request uses a subset.</summary>
public sealed class PlayerRequest
{
    public string? Action;
    public string? Id;
    public string? Data;
    public string? MD5Secret;
    public string? ErrorMessage;
    public string? StackTrace;
    public int Stars;
    public string? Message;
}

public sealed class Answer
{
    public string? Error;
    public string? Status;
    public string? Id;
    public string? Secret;

    public static Answer Refuse(string reason) => new() { Error = reason, Status = "refused" };
}

/// <summary>Handles accounts, saves and player feedback.</summary>
internal sealed class PlayerRequests(PlayerStore players, SharedKeys keys)
{
    public void Map(WebApplication application)
    {
        application.MapPost("/api/user.php", context => Reply(context, request => request.Action switch
        {
            "create" => Register(),
            "save" => Save(request),
            _ => Answer.Refuse($"Unknown action '{request.Action}': create and save are known"),
        }));
        application.MapPost("/api/error.php", context => Reply(context, request =>
            Note(request.ErrorMessage != null, "ErrorMessage is missing", () => players.AddError(request.Id, request.ErrorMessage!, request.StackTrace))));
        application.MapPost("/api/rating.php", context => Reply(context, request =>
            Note(request.Stars is >= 1 and <= 5, $"Stars must be 1 to 5, not {request.Stars}", () => players.AddRating(request.Id, request.Stars, request.Message))));
    }

    private static async Task Reply(HttpContext context, Func<PlayerRequest, Answer> answer)
    {
        if (!context.Request.HasJsonContentType())
        {
            throw new BadHttpRequestException("JSON is expected");
        }

        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        var request = Json.Read<PlayerRequest>(body.ToArray()) ?? throw new FormatException("The request is empty");
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(Json.Write(answer(request)));
    }

    private static Answer Note(bool isSound, string fault, Action store)
    {
        if (!isSound)
        {
            return Answer.Refuse(fault);
        }

        store();
        return new Answer { Status = "ok" };
    }

    private Answer Register()
    {
        var secret = RandomNumberGenerator.GetHexString(32, lowercase: true);
        return new Answer { Status = "ok", Id = players.AddAccount(secret), Secret = secret };
    }

    private Answer Save(PlayerRequest request)
    {
        if (request is not { Id: { } id, Data: { } data, MD5Secret: { } signature })
        {
            return Answer.Refuse("A save needs Id, Data and MD5Secret");
        }

        if (players.FindSecret(id) is not { } secret || !IsSigned(id + secret + keys.SignatureSalt + data, signature))
        {
            return Answer.Refuse("The signature is wrong");
        }

        // A new player has nothing to save yet.
        if (data.Length > 0)
        {
            players.Save(id, data);
        }

        return new Answer { Status = "ok" };
    }

    private static bool IsSigned(string text, string signature) => CryptographicOperations.FixedTimeEquals(
        Encoding.UTF8.GetBytes(Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)))),
        Encoding.UTF8.GetBytes(signature));
}
