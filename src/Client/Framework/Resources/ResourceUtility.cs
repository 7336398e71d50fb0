/*
 * Maps an entity's id and a kind of art to the name under which that art is looked up.
 */
namespace Client.Framework.Resources;

/// <summary>The kinds of art that a game entity has.</summary>
public enum ResourceType
{
    Default = 0,
    MainIcon = 1,
    Sprite = 2,
    Pinap = 3,
    Familiar = 4,
    FamiliarSiluet = 5,
    BuffAditional = 6,
    Fx = 7,
    Portrait = 8,
    Initiative = 9,
    /// <summary>
    /// The name ends in "_splinters", not in the name of this member.
    /// </summary>
    Shard = 10,
    Content = 11,
    SpecialIcon = 12,
    Gacha = 13,
    /// <summary>
    /// The name ends in "_transfamil", so it cannot be derived from the Familiar one.
    /// </summary>
    FamiliarPortrait = 14,
    MiniBanner = 15,
}

/// <summary>
/// For the id "wolf", Sprite gives "wolf_sprite", while SpecialIcon puts its part in front:
/// "special_icon_wolf". A null id counts as empty, so Default gives "" and Sprite "_sprite". A
/// value outside the enum throws.
/// </summary>
public static class ResourceUtility
{
    /// <summary>Builds the resource name of an entity's art.</summary>
    public static string BuildId(string? id, ResourceType type) => type switch
    {
        ResourceType.Default => id ?? "",
        ResourceType.MainIcon => id + "_icon",
        ResourceType.Sprite => id + "_sprite",
        ResourceType.Pinap => id + "_pinap",
        ResourceType.Familiar => id + "_familiar",
        ResourceType.FamiliarSiluet => id + "_familiar_silhouette",
        ResourceType.BuffAditional => id + "_buffstack",
        ResourceType.Fx => id + "_fx",
        ResourceType.Portrait => id + "_portrait",
        ResourceType.Initiative => id + "_initiative",
        ResourceType.Shard => id + "_splinters",
        ResourceType.Content => id + "_content",
        ResourceType.SpecialIcon => "special_icon_" + id,
        ResourceType.Gacha => id + "_gacha",
        ResourceType.FamiliarPortrait => id + "_transfamil",
        ResourceType.MiniBanner => id + "_minibanner",
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };
}
