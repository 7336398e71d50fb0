using Client.Personages;
using RiziVuder.Data;

namespace Client.Battle;

/// <summary>Queries on the characters on the battlefield.</summary>
public static class BattleMembers
{
    /// <summary>Returns the id of the battle member, or null for a mob that has left the field.</summary>
    public static int? GetId(this AbstractPersonage member) => member.GetModule<IParametersModule>()?.Id;

    public static T? WithId<T>(this IEnumerable<T> members, int? id)
        where T : AbstractPersonage => id == null ? null : members.FirstOrDefault(member => member.GetId() == id);

    public static bool HasBuff(this AbstractPersonage member, BuffType type) =>
        member.GetModule<IBuffModule>()?.Buffs.Any(entry => entry.Buff.BuffTypes.Contains(type)) == true;
}
