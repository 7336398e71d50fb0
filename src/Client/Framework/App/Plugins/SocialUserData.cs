using Engine.Assets;

namespace Client.Framework.App;

public class SocialUserData(string? id, string? name, string? avatarUrl, Picture? avatar = null)
{
    public string? Id => id;

    public string? Name => name;

    public string? AvatarUrl => avatarUrl;

    public Picture? Avatar => avatar;

    public override string ToString() => $"Id = {Id} Name = {Name} Avatar Url = {AvatarUrl}";
}

public sealed class SocialPlayerData(string? id, string? name, string? avatarUrl, string[] permissions, string? authToken)
    : SocialUserData(id, name, avatarUrl)
{
    public string[] Permissions => permissions;

    public string? AuthToken => authToken;

    // Omits the token: it grants access to the player's account, and this text may be logged.
    public override string ToString() => $"{base.ToString()} Permissions = {string.Join(", ", Permissions)}";
}
