/*
 * Checks how design data in JSON becomes the typed views behind IStaticData. Most tests pass a
 * small document to Load, which reads the records and builds the views in one go, while the last
 * one calls Read and Build separately. They cover empty content, scripts whose template_id selects
 * their interface, deep nesting, and the errors for malformed input.
 */
using System.Text;
using Base;
using RiziVuder;
using RiziVuder.Client.Internal.Static;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using RiziVuder.Logic.Static.Formula;

namespace Logic.Tests.StaticData;

public class StaticDataTests
{
    [Theory]
    [InlineData("{}")]
    [InlineData(null)]
    public void EmptyContentHasAllSectionsAndNoSettings(string? content)
    {
        // The null case writes a blank data object to JSON first, so an explicitly written empty
        // document must load just like a bare pair of braces.
        var data = Load(content ?? Json.Write(new S_Internal_StaticData()));

        var sections = typeof(IStaticData).GetProperties().Select(section => section.GetValue(data)!).ToList();
        Assert.Equal(11, sections.Count);
        var collections = sections.SelectMany(section => section.GetType().GetProperties().Select(member => member.GetValue(section))).ToList();
        // The counts guard against sections or members that reflection no longer finds, so they
        // have to be updated when one is added. The two null members are GameSettings and
        // PlayerSettings, checked at the end.
        Assert.Equal(43, collections.Count);
        Assert.Equal(2, collections.Count(collection => collection == null));
        Assert.All(collections.OfType<System.Collections.IEnumerable>(), collection => Assert.Empty(collection));
        Assert.Null(data.SettingsStatic.GameSettings);
        Assert.Null(data.SettingsStatic.PlayerSettings);
    }

    [Fact]
    public void ScriptsAreReadThroughTheInterfaceOfTheirKind()
    {
        var impacts = Load("""
            {"unknown": [1, {}], "embed_impacts": {
              "10": {"template_id": 141, "target": 4, "condition_type": "AllTargetsActivateAll",
                "condition": {"template_id": 126, "or": {"3": {"template_id": 133, "hp_type": 2}}, "platform_type": {"0": "Dev"}},
                "impact_unit": {"template_id": 121, "value": {"template_id": 75, "param": 3, "target": 2}}},
              "9": {"template_id": 142, "block": {"7": {"template_id": 57, "state": 1}, "07": {"template_id": 208, "state": 1.5}}}
            }}
            """).SettingsStatic.Impacts;

        // Entries keep the order of the document and are not sorted by key.
        Assert.Equal([10, 9], impacts.Keys);
        var execute = Assert.IsAssignableFrom<IUnitImpactExecute>(impacts[10]);
        // An enum can be given as a number or by name: target 4 is read as AllEnemies, and the
        // condition type is matched by its text.
        Assert.Equal((ContextTargetType.AllEnemies, ConditionTargetType.AllTargetsActivateAll), (execute.Target, execute.ConditionType));
        Assert.Equal(HpType.Wounded, ((IUnitConditionMostHp)((IConditionDisjunction)execute.Condition!).RestrictionsOr[3]).HpType);
        // The same condition object is viewed through a second interface, so the server list and
        // the alternatives above belong to one record.
        Assert.Equal([ServerType.Dev], ((IConditionServer)execute.Condition).Servers.Values);

        // One key fills every field that uses it.
        var damage = ((IUnitImpactHp)execute.ImpactUnit!).Value!;
        Assert.Equal((3, TargetType.Target), (((IFormulaUnitsParam)damage).Param, ((IFormulaUnitsParam)damage).TargetType));
        Assert.Equal((3, TargetType.Target), (((IFormulaParam)damage).ParamId, ((IFormulaParam)damage).Target));

        // Both keys are the number 7; a fractional value applies only to the animation.
        var last = Assert.Single(((IUnitImpactContainer)impacts[9]).Impacts).Value;
        // Assert.Single above shows that the second entry replaced the first. Its 1.5 fills the
        // float, while the integer state stays 0 because it takes neither the fraction nor a
        // rounded value.
        Assert.Equal((1.5f, 0), (((IUnitImpactAnimState)last).Numbler, ((IImpactSoundControl)last).State));
        Assert.Null(last.Condition);
        // A missing collection reads as empty, whereas a missing condition reads as null.
        Assert.Empty(((IImpactMobAttack)last).Mobs);
    }

    [Fact]
    public void SoundControlReadsAnIntegerState()
    {
        var sound = (IImpactSoundControl)Load("""{"embed_impacts": {"1": {"template_id": 57, "state": 1}}}""").SettingsStatic.Impacts[1];

        Assert.Equal(1, sound.State);
    }

    [Theory]
    [InlineData(200)]
    [InlineData(20_000)]
    public void ChoicesCanNestToAnyDepth(int depth)
    {
        // Builds the given number of choices, each inside the else branch of the one before,
        // around a constant 7. At 20,000 levels, a reader or builder that recursed once per level
        // could exhaust the stack, which ends the whole test process.
        var text = string.Concat(Enumerable.Repeat("""{"template_id":234,"else_label":""", depth)) + """{"value":7}""" + new string('}', depth);

        var formula = Load("""{"consts": {"1": {"value": """ + text + "}}}").ScorerStatic.Consts[1].Formula;

        // Walks down in a loop, so the test itself does not depend on stack depth either.
        for (var level = 0; level < depth; level++)
        {
            formula = ((IFormulaIf)formula!).Else;
        }

        Assert.Equal(7, ((IFormulaFloat)formula!).ConstValue);
    }

    /// <summary>
    /// The first two documents have a value of the wrong type, and the third ends before its braces
    /// are closed. For that one the expected place is the enclosing section, not the entry.
    /// </summary>
    [Theory]
    [InlineData("""{"units": {"1": {"id": "one"}}}""", "units.1.id")]
    [InlineData("""{"units": {"1": {"rarities": 5}}}""", "units.1.rarities")]
    [InlineData("""{"units": {"1": {}""", "units")]
    public void InvalidDataIsRejectedWithItsLocation(string content, string place)
    {
        var fault = Assert.Throws<JsonFormatException>(() => Load(content));

        // Only the start of the path is compared, so a longer path that leads further into the
        // data passes as well.
        Assert.StartsWith(place, fault.Path);
    }

    /// <summary>
    /// A key that is not a number fails while parsing, but a null record is valid JSON and is
    /// refused with a different exception.
    /// </summary>
    [Theory]
    [InlineData("""{"units": {"first": {}}}""", typeof(JsonFormatException))]
    [InlineData("""{"units": {"1": null}}""", typeof(ArgumentNullException))]
    public void EntriesWithoutIdOrRecordAreRefused(string content, Type failure) => Assert.Throws(failure, () => Load(content));

    [Fact]
    public void TwoViewTreesOverTheSameRecordsAreIndependent()
    {
        // The JSON is read once and both trees are built from the same records, so Build must
        // neither use up nor alter them.
        var records = StaticDataReader.Read("""{"units": {"1": {"ui_title": "fox"}}}"""u8.ToArray());

        var (one, other) = (StaticDataReader.Build(records), StaticDataReader.Build(records));

        Assert.NotSame(one.UnitsStatic.Units[1], other.UnitsStatic.Units[1]);
        Assert.Equal("fox", one.UnitsStatic.Units[1].Title);
        Assert.Equal("fox", other.UnitsStatic.Units[1].Title);
    }

    private static IStaticData Load(string content) => StaticDataReader.ReadAndBuild(Encoding.UTF8.GetBytes(content));
}
