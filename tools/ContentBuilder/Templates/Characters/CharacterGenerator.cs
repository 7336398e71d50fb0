/*
 * Groups units and mobs by art id and writes one sprite template per group. For each group the
 * local function Describe collects puppet, class picture, abilities and special class into a
 * Character, which TravellerTemplate or FoeTemplate then builds into the output. The two CSV
 * tables are read once and serve both loops.
 */
using ContentBuilder.Design;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Templates;

/// <summary>
/// Writes <c>ART_sprite</c> for every traveller and foe, from its puppet, its abilities and the tables in <c>content/art/</c>.
/// </summary>
internal sealed class CharacterGenerator : ITemplateGenerator
{
    public void Generate(TemplateContext context)
    {
        var data = context.Data;
        var looks = ReadTable(context, "art/abilities.csv");
        var classes = ReadTable(context, "art/characters.csv");
        // An ability without an art id or without a row in the table is dropped here, so Describe
        // can look up its row without a check.
        var abilities = data.UnitsStatic.Abilities.Values.Where(ability => ability.OrvanId != null && looks.ContainsKey(ability.OrvanId)).ToList();

        // Several records may share one art id, and then share the template.
        foreach (var units in data.UnitsStatic.Units.Values.GroupBy(unit => unit.OrvanId!))
        {
            // The first record alone supplies class and familiar, whereas abilities are gathered
            // from all records of the group.
            var unit = units.First();
            var character = Describe(units.Key, unit.ClassId, owner => units.Any(one => one.Id == owner.UnitId));
            context.Write($"characters/{units.Key}_sprite", new TravellerTemplate(context, character, unit.HasFamiliar).Build());
        }

        foreach (var mobs in data.ExplorerStatic.Mobs.Values.GroupBy(mob => mob.OrvanId!))
        {
            var mob = mobs.First();
            var character = Describe(mobs.Key, mob.ClassId, owner => mobs.Any(one => one.Id == owner.MobId));
            context.Write($"characters/{mobs.Key}_sprite", new FoeTemplate(context, character, mob.Boss).Build());
        }

        // The caller supplies the owner test because units are matched by UnitId and mobs by
        // MobId. Abilities that share an art id are reduced to the first, so each id appears once
        // per character.
        Character Describe(string art, int classId, Func<IAbilityParam, bool> isOwner) => new(
            context.FindPuppet(art)!,
            data.UnitsStatic.UnitClasses.GetValueOrDefault(classId)?.IconOrvanId,
            [.. abilities.Where(ability => ability.Params != null && isOwner(ability.Params)).DistinctBy(ability => ability.OrvanId)
                .Select(ability => new CharacterAbility(ability, AbilityLook.Of(looks[ability.OrvanId!])))],
            classes.TryGetValue(art, out var row) ? new SpecialClass(row[1], row[2], row[3]) : null);
    }

    /// <summary>
    /// A missing table counts as empty: without abilities.csv characters get no abilities, and
    /// without characters.csv none is special.
    /// </summary>
    private static Dictionary<string, string[]> ReadTable(TemplateContext context, string name) =>
        context.FindFile(name) is { } file ? CsvTable.Read(File.ReadAllText(file.Path)) : [];
}
