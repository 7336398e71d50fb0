using System.Runtime.CompilerServices;
using System.Text;
using Content.Tests.Battles;
using ContentBuilder.Design;
using RiziVuder;
using RiziVuder.Logic.Static;

namespace Content.Tests;

public class DesignTests
{
    [Theory]
    [InlineData("ru", "Ветта", "Бьёт врага на 100%.", "Врагов: {0} из {1}")]
    [InlineData("en", "Vetta", "Hits a foe for 100%.", "Foes: {0} of {1}")]
    public void EachLanguageHasAllDesignDataInItsArchive(string language, string unit, string ability, string text)
    {
        var data = LoadArchive(language);

        var blade = data.UnitsStatic.Units.Values.Single(other => other.OrvanId == "blade");
        Assert.Equal(unit, blade.Title);
        Assert.Equal(ability, data.UnitsStatic.Abilities.Values.First(other => other.Params!.UnitId == blade.Id).Description);
        Assert.Equal(text, data.SettingsStatic.Texts.Values.Single(other => other.Label == "battle_title").Text);

        var level = Assert.IsAssignableFrom<IImpactContainer>(data.PlayerStatic.Levels[1].Impact).Impacts[0];
        Assert.Equal(blade.Id, ((IImpactUnitAdd)level).Unit!.Id);
        var stage = data.ExplorerStatic.Stages.Values.MinBy(other => other.PlotChapter)!;
        Assert.Equal(stage.Id, data.ExplorerStatic.Rooms[stage.StartRoomId].StageId);
    }

    [Fact]
    public void AllFaultsAreListedAtOnceWithFileLineAndField()
    {
        var faults = Compile(
            ("design/travellers/blade.json", "\"money_type\": \"coin\", \"value\": 200", "\"money_type\": \"gemz\", \"value\": 200"),
            ("design/travellers/blade.json", "\"hp_max\": \"unit_health\"", "\"hp_maxx\": \"unit_health\""),
            ("design/travellers/guard.json", "\"mode\": \"Passive\"", "\"mode\": \"Lazy\""),
            ("design/foes/sootling.json", "\"ability_id\": 20011", "\"ability_id\": 20021"),
            ("design/stages/landing.json", "\"wave\": 1, \"position\": 2", "\"wave\": 3, \"position\": 2"),
            ("design/player.json", "\"exp_min\": 60", "\"exp_min\": \"sixty\""),
            ("design/things.json", "\"label\": \"mana\"", "\"label\": \"manna\""),
            ("texts/en/blade.json", "\"ui_title\": \"Vetta\"", "\"ui_titel\": \"Vetta\""),
            ("texts/ru/interface.json", "Врагов: {0} из {1}", "Врагов: {0}"));

        Assert.Equal(
            [
                "design/foes/sootling.json: mobs[2001].ai: uses the ability 20021, which is not its own",
                "design/player.json: player_levels[2].exp_min: a whole number is expected",
                "design/stages/landing.json: interactive_objects[1010201].activations: the waves of a fight must be 1, 2, 3 and so on",
                "design/things.json: scorers: the game looks for one with the label 'mana'",
                "design/travellers/blade.json: units[1901].equipment_rarity[0].price[0].money_type: money_types has no 'gemz'",
                "design/travellers/blade.json: units[1901].hp_max: must be given",
                "design/travellers/blade.json: units[1901].hp_maxx: Unit has no such field",
                "design/travellers/guard.json: abilities[19024].params.mode: 'Lazy' is none of None, BaseAttack, UpgradeAttack, Ultimate, Passive",
                "texts/en/blade.json: units.1901.ui_titel: has no text in 'ru'",
                "texts/en/blade.json: units.1901.ui_titel: nothing shows this text",
                "texts/ru/blade.json: units.1901.ui_title: has no text in 'en'",
                "texts/ru/interface.json: ui_text.battle_title: the placeholders in 'ru' differ from those in 'en'",
            ],
            faults.Select(fault => fault.Text).Order(StringComparer.Ordinal));
        Assert.Equal(9, faults.Single(fault => fault.Text.Contains("hp_maxx")).Line);
    }

    [Fact]
    public void ShortFormsAreWrittenOut()
    {
        // Each pair is one record, written shortly and in full.
        (string Short, string Full)[] forms =
        [
            ("""{"consts":{"1":{"title":"one","value":1},"2":{"value":"one"}}}""",
                """{"consts":{"1":{"title":"one","value":{"template_id":70,"value":1}},"2":{"value":{"template_id":188,"const_id":1}}}}"""),
            ("""{"embed_impacts":{"1":{"description":"rest","impact":["rest",{"template_id":"UnitImpExecute","target":"AllAllies"}]}}}""",
                """{"embed_impacts":{"1":{"description":"rest","impact":{"template_id":16,"block":{"0":{"template_id":164,"impact_id":1},"1":{"template_id":141,"target":3,"condition_type":1}}}}}}"""),
            ("""{"consts":{"1":{"value":{"template_id":"FormulaIf","if_label":{"template_id":"ConditionUnitCheck","context_target":"Owner","type":{"template_id":"CondUnitHp"}}}}}}""",
                """{"consts":{"1":{"value":{"template_id":234,"if_label":{"template_id":194,"context_target":2,"type":{"template_id":131,"operator":3},"condition_type":2}}}}}"""),
            ("""{"money_types":{"6":{"orvan_id":"coin"}},"player_settings":{"resources_head":{"coin":1},"hp_segments":[{"Hp":0,"segments":3}]}}""",
                """{"player_settings":{"resources_head":{"6":1},"hp_segments":{"0":{"Hp":0,"segments":3}}},"money_types":{"6":{"orvan_id":"coin","id":6}}}"""),
        ];

        Assert.All(forms, form => Assert.Equal(form.Full, Expand(form.Short)));
    }

    private static string Expand(string design)
    {
        var compiler = new DesignCompiler([File("design/short.json", design)], [], new((_, _, fault) => Assert.Fail(fault)));
        return Encoding.UTF8.GetString(compiler.Expand().Write(key => key));
    }

    /// <summary>Compiles the project's own content after some changes, and lists the faults.</summary>
    private static List<(string Text, long Line)> Compile(params (string File, string Old, string New)[] changes)
    {
        var folder = ContentFolder();
        var files = new[] { "design", "texts" }
            .SelectMany(part => Directory.EnumerateFiles(Path.Combine(folder, part), "*.json", SearchOption.AllDirectories))
            .Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/'))
            // Texts that are needed before the design data stand one folder higher.
            .Where(name => name.Count(letter => letter == '/') > 1 || name.StartsWith("design", StringComparison.Ordinal))
            .ToDictionary(name => name, name => System.IO.File.ReadAllText(Path.Combine(folder, name)));
        foreach (var (name, old, changed) in changes)
        {
            var at = files[name].IndexOf(old, StringComparison.Ordinal);
            Assert.True(at >= 0, $"{name} no longer holds {old}");
            files[name] = files[name].Remove(at, old.Length).Insert(at, changed);
        }

        var faults = new List<(string, long)>();
        var parts = files.Select(file => File(file.Key, file.Value)).ToLookup(file => file.Name.StartsWith("design", StringComparison.Ordinal));
        var documents = new DesignCompiler(parts[true], parts[false], new((path, line, text) => faults.Add(($"{path}: {text}", line)))).Compile();

        Assert.Empty(documents);
        return faults;
    }

    private static DesignFile File(string name, string text) => new(name, name, Encoding.UTF8.GetBytes(text));

    private static string ContentFolder([CallerFilePath] string path = "") => Path.Combine(Path.GetDirectoryName(path)!, "../../content");

    private static IStaticData LoadArchive(string language) => StaticDataReader.ReadAndBuild(DesignArchive.Read(language));
}
