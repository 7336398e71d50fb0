/*
 * Tests the game's design data in two ways. Some tests load the finished archive of a language and
 * check its contents. The others feed the compiler: Compile takes the project's real content,
 * applies small text edits in memory and returns the errors, while Expand turns a tiny handwritten
 * design into its full form and fails on any error. As the edits search for exact text, a change
 * to the content files can require a change here.
 */
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json.Nodes;
using ContentBuilder;
using ContentBuilder.Art;
using ContentBuilder.Design;
using ContentBuilder.Templates;
using RiziVuder;
using RiziVuder.Logic.Static;
using Simulation;

namespace Content.Tests;

public class DesignTests
{
    [Theory]
    [InlineData("ru", "Ветта", @"\p{IsCyrillic}", "Врагов: {0} из {1}")]
    [InlineData("en", "Vetta", "[a-z]", "Foes: {0} of {1}")]
    public void EachLanguageHasAllDesignDataInItsArchive(string language, string unit, string ability, string text)
    {
        var data = LoadArchive(language);

        var blade = data.UnitsStatic.Units.Values.Single(other => other.OrvanId == "blade");
        Assert.Equal(unit, blade.Title);
        Assert.Matches(ability, data.UnitsStatic.Abilities.Values.First(other => other.Params!.UnitId == blade.Id).Description);
        Assert.Equal(text, data.SettingsStatic.Texts.Values.Single(other => other.Label == "battle_title").Text);

        // Follows references across separate tables: the reward of level 1 must lead to the same
        // unit that was found by name, and the first stage's start room must point back to that
        // stage.
        var level = Assert.IsAssignableFrom<IImpactContainer>(data.PlayerStatic.Levels[1].Impact).Impacts[0];
        Assert.Equal(blade.Id, ((IImpactUnitAdd)level).Unit!.Id);
        var stage = data.ExplorerStatic.Stages.Values.MinBy(other => other.PlotChapter)!;
        Assert.Equal(stage.Id, data.ExplorerStatic.Rooms[stage.StartRoomId].StageId);
    }

    [Theory]
    [InlineData("ru")]
    [InlineData("en")]
    public void NumbersInSpeechAreWords(string language)
    {
        // Reads the raw JSON and not the loaded data, so phrases are found at any depth, whatever
        // record holds them.
        var phrases = ListPhrases(JsonNode.Parse(DesignArchive.Read(language))).ToList();

        // Without this, the next check would pass on an empty list, for example after the field is
        // renamed.
        Assert.NotEmpty(phrases);
        Assert.DoesNotContain(phrases, phrase => phrase.Any(char.IsDigit));

        static IEnumerable<string> ListPhrases(JsonNode? node) => node switch
        {
            JsonObject record => record.SelectMany(field => field.Key == "phrase" ? [(string)field.Value!] : ListPhrases(field.Value)),
            JsonArray list => list.SelectMany(ListPhrases),
            _ => [],
        };
    }

    [Theory]
    [InlineData("ru")]
    [InlineData("en")]
    public void ThingsNameTheHealthThatTheyGive(string language)
    {
        var activations = LoadArchive(language).ExplorerStatic.Objects.Values
            .SelectMany(thing => thing.Activations.Values)
            .Where(activation => activation.Description?.Description != null)
            .Select(activation => (activation.Description!.Description, Parts: ListHealedParts(activation.Impact).ToList()))
            .Where(activation => activation.Parts.Count > 0)
            .ToList();

        Assert.NotEmpty(activations);
        // The data holds a fraction and the text a percentage: a part of 0.3 must appear as
        // "+30%". An activation with several healing effects must name each of them.
        Assert.All(activations, activation => Assert.All(activation.Parts, part => Assert.Contains($"+{part * 100:0}%", activation.Description)));

        static IEnumerable<float> ListHealedParts(IImpact? impact) => impact switch
        {
            IUnitImpactExecute { ImpactUnit: IUnitImpactHp { Value: IFormulaRound { Value: IFormulaMult factors } } } => [((IFormulaFloat)factors.ArgsMult[0]).ConstValue],
            IImpactContainer block => block.Impacts.Values.SelectMany(ListHealedParts),
            _ => [],
        };
    }

    [Fact]
    public void AllErrorsAreListedWithFileLineAndField()
    {
        // Thirteen edits lead to sixteen errors. The misspelt setting counts twice, as an unknown
        // field and as a missing one. The misspelt English title counts three times: the wrong key
        // is unused and lacks a Russian text, and the right key lacks an English one. The renamed
        // label is reported in tricks.json, where it is needed, and not in things.json, where it
        // was changed.
        var faults = Compile(
            ("design/travellers/shapes.json", "\"money_type\": \"coin\", \"value\": 200", "\"money_type\": \"gemz\", \"value\": 200"),
            ("design/travellers/blade.json", "\"rarities\"", "\"raritys\""),
            ("design/travellers/guard.json", "\"influence_type\": [\"Attack\"]", "\"influence_type\": [\"Lazy\"]"),
            ("design/travellers/ship_cook.json", "\"target\": \"Enemy\"", "\"target\": \"AllEnemies\""),
            ("design/travellers/healer.json", "\"like\": \"cast\"", "\"like\": \"kast\""),
            ("design/foes/sootling.json", "\"ability_id\": 20011", "\"ability_id\": 20021"),
            ("design/stages/landing.json", "\"wave\": 1, \"position\": 2", "\"wave\": 3, \"position\": 2"),
            ("design/shop.json", "\"orvan_id\": \"tea\"", "\"orvan_id\": \"coffee\""),
            ("design/game.json", "\"bubble_show_time\"", "\"bubble_time\""),
            ("design/player.json", "\"exp_min\": 60", "\"exp_min\": \"sixty\""),
            ("design/things.json", "\"label\": \"mana\"", "\"label\": \"manna\""),
            ("texts/en/blade.json", "\"ui_title\": \"Vetta\"", "\"ui_titel\": \"Vetta\""),
            ("texts/ru/interface.json", "Врагов: {0} из {1}", "Врагов: {0}"));

        Assert.Equal(
            [
                "design/foes/sootling.json: mobs[2001].ai: uses the ability 20021, which belongs to another owner",
                "design/foes/tricks.json: scorers: needs a record with the label 'mana'",
                "design/game.json: settings.bubble_show_time: is required",
                "design/game.json: settings.bubble_time: GameSettings has no such field",
                "design/player.json: player_levels[2].exp_min: expected a whole number",
                "design/shop.json: goods[7221].orvan_id: unknown art 'coffee': draw it in content/art/icons/goods",
                "design/stages/landing.json: interactive_objects[1010201].activations: the waves of a fight must be 1, 2, 3 and so on",
                "design/travellers/blade.json: units[1901].raritys: Unit has no such field",
                "design/travellers/guard.json: abilities[19021].influence_type[0]: 'Lazy' is not one of None, Attack, AttackDistance, Heal, PositiveBuff, NegativeBuff, SummonAlly, Transform, Defence",
                "design/travellers/healer.json: abilities[19032].like: unknown shape 'kast'",
                "design/travellers/shapes.json: units[1908].equipment_rarity[0].price[0].money_type: money_types has no 'gemz'",
                "design/travellers/ship_cook.json: abilities[19052].impact_unit: has no chosen target, so it must set one with ImpSetTarget",
                "texts/en/blade.json: units.1901.ui_titel: has no text in 'ru'",
                "texts/en/blade.json: units.1901.ui_titel: is never used",
                "texts/ru/blade.json: units.1901.ui_title: has no text in 'en'",
                "texts/ru/interface.json: ui_text.battle_title: the placeholders in 'ru' differ from those in 'en'",
            ],
            faults.Select(fault => WithoutComment(fault.Text)).Order(StringComparer.Ordinal));
        // None of the edits adds a line break, so line numbers still match the content file. This
        // one changes if lines are added above "rarities" in blade.json.
        Assert.Equal(8, faults.Single(fault => fault.Text.Contains("raritys")).Line);
        var comment = DesignSchema.Find("player_levels", "exp_min")!.Comment;
        Assert.NotNull(comment);
        // The lists above are compared without the comments, so this checks once that an error
        // ends with the explanation of its field from the schema.
        Assert.EndsWith($"expected a whole number ({comment})", faults.Single(fault => fault.Text.Contains("exp_min")).Text);
    }

    [Fact]
    public void RecordThatIsNullOrHasNoShapeIsReportedWithTheOtherErrors()
    {
        // The new goods go in front of the existing ones, hence the comma at the end. The error in
        // the other file shows that a null record does not stop the compiler early.
        var faults = Compile(
            ("design/shop.json", "\"goods\": {", "\"goods\": { \"7998\": { \"like\": \"sold_four\" }, \"7999\": null,"),
            ("design/game.json", "\"bubble_show_time\"", "\"bubble_time\""));

        Assert.Equal(
            [
                "design/game.json: settings.bubble_show_time: is required",
                "design/game.json: settings.bubble_time: GameSettings has no such field",
                "design/shop.json: goods[7998].like: unknown shape 'sold_four'",
                "design/shop.json: goods[7999]: expected an object",
            ],
            faults.Select(fault => WithoutComment(fault.Text)).Order(StringComparer.Ordinal));
        // The edited places are below the first line, so a line of 0 or 1 would mean that the
        // position was lost.
        Assert.All(faults, fault => Assert.True(fault.Line > 1));
    }

    [Fact]
    public void DuplicateNameIsReportedOnceAtItsCause()
    {
        // Other records use the name "level_base", and Single makes sure that the clash does not
        // also produce an error for them. The message is placed at the existing constant, whose
        // number is left open by the pattern.
        var fault = Assert.Single(Compile(("design/numbers.json", "\"consts\": {", "\"consts\": { \"99\": { \"title\": \"level_base\", \"value\": 1 },")));

        Assert.Matches(@"^design/numbers.json: consts\[\d+\]\.title: consts\[99\] is also named 'level_base'", fault.Text);
    }

    /// <summary>
    /// The old texts include their closing brackets because only the first match is replaced:
    /// "level_ultimate" followed by "}]" and by "} }" are different places in blade.json. In the
    /// last case, raising one step from 1 charge to 2 brings the last star to 3, more than the 2
    /// things that a stage offers. Other errors may occur too, as the test looks for just one.
    /// </summary>
    [Theory]
    [InlineData("shapes", "\"hp_max\": 120", "\"hp_max\": 100", "the step of 5 stars must be better than the full set before it")]
    [InlineData("shapes", "\"strength\": 14, \"hp_max\": 120, \"initiative\": -12", "\"strength\": 13, \"hp_max\": 110, \"initiative\": -11", "must be better")]
    [InlineData("blade", "\"level\": \"level_ultimate\" }]", "\"level\": \"level_base\" }]", "needs a row that reads the parameter abl_ulta")]
    [InlineData("blade", "\"level\": \"level_ultimate\" } }", "\"level\": 1 } }", "never reads the parameter abl_ulta")]
    [InlineData("shapes", "\"stars\": 2, \"charges\": 1,", "\"stars\": 2, \"charges\": 2,", "the last star gives 3 charges, but no stage has more than 2 things for them")]
    public void UpgradeThatChangesNothingIsAnError(string file, string old, string changed, string expected) =>
        Assert.Contains(Compile(($"design/travellers/{file}.json", old, changed)), fault => fault.Text.Contains(expected));

    /// <summary>
    /// Cutting the number from 1.2 to 0.2 makes the gain of a level so small that rounding hides
    /// it, and the player would pay for a level that looks the same.
    /// </summary>
    [Fact]
    public void AbilityLevelTooSmallToShowIsAnError() => Assert.Contains(
        Compile(("design/numbers.json", "\"div\": [1.2, \"strength\"]", "\"div\": [0.2, \"strength\"]")),
        fault => fault.Text.Contains("abilities[19091].action_info: shows the same rounded numbers before and after buying level"));

    /// <summary>
    /// In the first case task 8109 is added but the error is expected at 8110, the task after it.
    /// The other two remove an entry from the list in daily.json together with its comma, so that
    /// the JSON stays valid.
    /// </summary>
    [Theory]
    [InlineData("tasks", "\"8110\": {", "\"8109\": { \"like\": \"daily\", \"goal\": 1 }, \"8110\": {", "achievements[8110].scorer_limit: is ")]
    [InlineData("daily", "{ \"like\": \"start_at_nought\", \"counter\": 5041 },", "", "achievements[8101].scorer_id: counts for a daily task")]
    [InlineData("daily", "{ \"like\": \"open_again\", \"task\": 8101 },", "", "achievements[8101]: is a daily task")]
    public void TaskMustFitItsListAndTheChangeOfDay(string file, string old, string changed, string expected) =>
        Assert.Contains(Compile(($"design/{file}.json", old, changed)), fault => fault.Text.Contains(expected));

    /// <summary>
    /// Only the announcement is changed. The stage still gives the shards of the unit named before,
    /// so the two no longer agree.
    /// </summary>
    [Fact]
    public void StageMustGiveTheShardsOfWhoeverItAnnounces() => Assert.Contains(
        Compile(("design/stages/cold_kiln.json", "\"reward_units\": { \"bell_bearer\"", "\"reward_units\": { \"kite_flier\"")),
        fault => fault.Text.Contains("stages[123].reward_units: impact_finish must give their shards"));

    /// <summary>
    /// The first two cases redirect a reference to good 7221, and the error is expected at that
    /// good and not at the record that was edited. The third puts the energy directly into a task's
    /// reward.
    /// </summary>
    [Theory]
    [InlineData("shop", "\"good_id\": 7201", "\"good_id\": 7221", "goods[7221]")]
    [InlineData("shop", "\"good_id\": 7223", "\"good_id\": 7221", "goods[7221]")]
    [InlineData("tasks", "\"money\": \"gem\"", "\"money\": \"energy\"", "achievements[8001]")]
    public void EnergyCannotBeGivenInTheHall(string file, string old, string changed, string record) => Assert.Contains(
        Compile(($"design/{file}.json", old, changed)),
        fault => fault.Text.Contains($"{record}.items: gives money that exists only during a run"));

    /// <summary>
    /// The name is removed from both languages. Removed from one, it would be reported as a text
    /// missing in that language, which is a different check.
    /// </summary>
    [Fact]
    public void FoeWithoutANameIsAnError() => Assert.Contains(
        Compile(
            ("texts/ru/foes.json", "\"2001\": { \"ui_title\": \"Сажёнок\" },", ""),
            ("texts/en/foes.json", "\"2001\": { \"ui_title\": \"Sootling\" },", "")),
        fault => fault.Text.Contains("mobs[2001].ui_title: needs the text mobs.2001.ui_title"));

    [Fact]
    public void SecondAbilityOfAKindIsAnErrorIfNoWindowShowsIt() => Assert.Contains(
        Compile(("design/travellers/blade.json", "\"like\": \"base_attack\"", "\"like\": \"ultimate\"")),
        fault => fault.Text.Contains("abilities[19013].params.mode: is never shown, because abilities[19011] of the same kind comes first"));

    [Fact]
    public void ShortFormsExpandToFullRecords()
    {
        // Each pair is one record in its short and full form.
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
            ("""{"shapes":{"way":{"orvan_id":"{from}_to_{id}","revert":true,"activations":["{also}",{"like":"toll"}]},"toll":[{"id":4,"cost":{"stamina":"{energy}"}}]},"interactive_objects":{"8":{"like":"way","from":"hall","revert":false,"availibility":1}}}""",
                """{"interactive_objects":{"8":{"orvan_id":"hall_to_8","revert":false,"activations":{"0":{"id":4,"cost":{}}},"availibility":1,"id":8}}}"""),
        ];

        Assert.All(forms, form => Assert.Equal(form.Full, Expand(form.Short)));
    }

    [Fact]
    public void AbilityTakesItsTimingAndEffectsFromItsArt()
    {
        const string ability = """
            {"units":{"5":{"orvan_id":"owl"}},"abilities":{"51":{"orvan_id":"hoot","params":{"unit_id":"owl","mode":1},"impact_unit":[
            {"template_id":"UnitImpAnim","time":"Familiar"},{"template_id":"UnitImpAnim","time":"Shoot","orvan_id":"shot"},{"template_id":"UnitImpAnim","time":"Hit","orvan_id":"lands"}]}}}
            """;

        var expanded = Expand(
            ability,
            File("art/abilities.csv", "ability,clip,shot,lands,around\nhoot,throw,feather,,\n"),
            File("art/puppets/owl.svg", "<svg data-clips='owl'/>"),
            File("art/puppets/owl.clips", "clip throw 1\n at 0.5 Shoot"),
            File("art/puppets/owl_familiar.svg", "<svg data-clips='small'/>"),
            File("art/puppets/small.clips", "clip cast 1\n at 0.2 Cast"));

        // The throw clip has Shoot at 0.5, so the shot gets 0.5. The familiar's clip has its Cast
        // at 0.2, so it must start at 0.3 for both to coincide. The hit follows at 0.8. The effect
        // "shot" becomes "feather" from the table, while "lands" is blank there, so the third
        // entry has no orvan_id.
        Assert.Contains(
            """
            "block":{"0":{"template_id":167,"time":{"template_id":70,"value":0.3}},"1":{"template_id":167,"time":{"template_id":70,"value":0.5},"orvan_id":"feather"},"2":{"template_id":167,"time":{"template_id":70,"value":0.8}}}
            """,
            expanded);
    }

    /// <summary>
    /// The tilde stands for a non-breaking space, which would look like a normal one here. The
    /// cases join a number to the next word, a one-letter word to what follows and a dash to what
    /// precedes it. "30% twice" and "на крыше" keep their normal spaces.
    /// </summary>
    [Theory]
    [InlineData("До 3 раз за бой.", "До 3~раз за бой.")]
    [InlineData("«И в небо», а я на крыше — с 1 чашкой.", "«И~в~небо», а~я~на крыше~— с~1~чашкой.")]
    [InlineData("Heals for 30% twice, up to 2 times a fight.", "Heals for 30% twice, up to 2~times a fight.")]
    public void TextsHaveNonBreakingSpacesWhereNeeded(string written, string read)
    {
        var texts = new DesignTexts([File("texts/ru/letter.json", $$"""{"letter":"{{written}}"}""")], new((_, _, fault) => Assert.Fail(fault)));

        Assert.Equal(read.Replace('~', '\u00A0'), texts["ru", "letter"]);
    }

    [Fact]
    public void WhatAStageLacksIsReportedAtItsRecord()
    {
        // Six edits give seven errors: the renamed formation is in a shared shape, so it is
        // reported in both stages that use it, at their own records and not in shapes.json.
        var faults = Compile(
            ("design/stages/landing.json", "\"start_room_position_id\": \"start\"", "\"start_room_position_id\": \"quay\""),
            ("design/stages/landing.json", "\"orvan_id\": \"mail_sack\"", "\"orvan_id\": \"mail_bag\""),
            ("design/stages/landing.json", "\"facing\": \"Right\"", "\"facing\": \"Left\""),
            ("design/stages/shapes.json", "\"orvan_id\": \"masters\"", "\"orvan_id\": \"giants\""),
            ("design/tests.json", "\"sample_action\"", "\"parade\""),
            ("design/tests.json", "\"fx_id\": \"dust\"", "\"fx_id\": \"smoke\""));

        Assert.Equal(
            [
                "design/stages/lamplighters_stair.json: interactive_objects[1240401].activations: the formation of its fight needs templates/scenes/formation-giants.xml",
                "design/stages/landing.json: interactive_objects[1010102].orvan_id: art/places/jetty.svg needs a point 'mail_bag' with a data-picture",
                "design/stages/landing.json: interactive_objects[1010191].activations: the team must arrive in 'steps' facing away from the entrance: set direction to Right",
                "design/stages/landing.json: stages[101].start_room_position_id: art/places/jetty.svg needs a point 'quay' for the team",
                "design/stages/threshold.json: interactive_objects[1140401].activations: the formation of its fight needs templates/scenes/formation-giants.xml",
                "design/tests.json: interactive_objects[1990106].activations: unknown effect 'smoke'",
                "design/tests.json: stages[199]: its action scene needs templates/scenes/parade.xml",
            ],
            faults.Select(fault => WithoutComment(fault.Text)).Order(StringComparer.Ordinal));
    }

    private static string Expand(string design, params DesignFile[] art)
    {
        // There are no texts and no drawn names, so this suits only designs that expand without
        // them. Any error fails the test at once.
        var compiler = new DesignCompiler([File("design/short.json", design)], [], new(art), new(new HashSet<string>(), new HashSet<string>()), new((_, _, fault) => Assert.Fail(fault)));
        return Encoding.UTF8.GetString(compiler.Expand().Write(key => key));
    }

    /// <summary>Compiles the project's content with the given edits and returns the errors.</summary>
    private static List<(string Text, long Line)> Compile(params (string File, string Old, string New)[] changes)
    {
        var folder = ContentFolder();
        var files = new[] { "design", "texts" }
            .SelectMany(part => Directory.EnumerateFiles(Path.Combine(folder, part), "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            .Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/'))
            // Texts that are needed before the design data loads are one folder higher.
            .Where(name => name.Count(letter => letter == '/') > 1 || name.StartsWith("design", StringComparison.Ordinal))
            .ToDictionary(name => name, name => System.IO.File.ReadAllText(Path.Combine(folder, name)));
        foreach (var (name, old, changed) in changes)
        {
            // Only the first match is replaced, and later edits to the same file see the result of
            // earlier ones. A text that is not found fails here, as otherwise the test would
            // compile unedited content and fail with a misleading message.
            var at = files[name].IndexOf(old, StringComparison.Ordinal);
            Assert.True(at >= 0, $"{name} no longer holds {old}");
            files[name] = files[name].Remove(at, old.Length).Insert(at, changed);
        }

        var faults = new List<(string, long)>();
        // The key is true for design files and false for texts, which the compiler takes
        // separately.
        var parts = files.Select(file => File(file.Key, file.Value)).ToLookup(file => file.Name.StartsWith("design", StringComparison.Ordinal));
        var art = Directory.EnumerateFiles(Path.Combine(folder, "art/puppets")).Append(Path.Combine(folder, "art/abilities.csv"))
            .Select(path => File(Path.GetRelativePath(folder, path).Replace('\\', '/'), System.IO.File.ReadAllText(path)));
        var drawings = Directory.EnumerateFiles(Path.Combine(folder, "art"), "*.svg", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(Path.Combine(folder, "templates/scenes")))
            .Select(path => new ContentFile(Path.GetRelativePath(folder, path).Replace('\\', '/'), path));
        var content = new ContentContext([.. drawings], "", Path.Combine(AppContext.BaseDirectory, "content"));
        var drawn = DrawnNames.Read(content);
        // Stages are generated as part of compiling because some errors, such as a missing point
        // in a drawing, concern the art as well as the design. The last callback discards what the
        // generator would output; here only the errors count.
        var documents = new DesignCompiler(parts[true], parts[false], new(art), drawn, new((path, line, text) => faults.Add(($"{path}: {text}", line))))
            .Compile(rules => new StageGenerator().Generate(new TemplateContext(rules, drawn, content, (_, _) => { })));

        // Content with errors must not yield any documents. This also means that the helper is
        // meant for edits that cause at least one error.
        Assert.Empty(documents);
        return faults;
    }

    /// <summary>Errors end with the comment of their field, in brackets.</summary>
    private static string WithoutComment(string text) => text.Split(" (")[0];

    /// <summary>
    /// Hides System.IO.File inside this class, which is why the file reads above spell out the full
    /// name.
    /// </summary>
    private static DesignFile File(string name, string text) => new(name, name, Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// The compiler fills in the path of this source file, so the content is read from the source
    /// tree and not from the test's output folder. Callers must leave the argument out.
    /// </summary>
    private static string ContentFolder([CallerFilePath] string path = "") => Path.Combine(Path.GetDirectoryName(path)!, "../../content");

    private static IStaticData LoadArchive(string language) => StaticDataReader.ReadAndBuild(DesignArchive.Read(language));
}
