using ContentBuilder.Art;
using RiziVuder;

namespace ContentBuilder.Design.Rules;

/// <summary>Checks the relations between records; a violation would otherwise show only in the middle of a game.</summary>
public sealed class DesignRules
{
    private readonly DesignCompiler _source;
    private readonly DesignFaults _faults;

    private DesignRules(IStaticData data, DesignCompiler source, DesignFaults faults) => (Data, _source, _faults) = (data, source, faults);

    public IStaticData Data { get; }

    public static DesignRules Check(IStaticData data, DesignCompiler source, DrawnNames drawn, DesignFaults faults)
    {
        var rules = new DesignRules(data, source, faults);
        NameRules.Check(rules);
        SettingsRules.Check(rules);
        PlayerRules.Check(rules);
        TaskRules.Check(rules);
        UnitRules.Check(rules);
        MobRules.Check(rules);
        AbilityRules.Check(rules);
        WorldRules.Check(rules);
        StoryRules.Check(rules);
        EconomyRules.Check(rules);
        new ArtRules(rules, drawn).Check();
        return rules;
    }

    /// <summary>One record, or with no id one of the single records.</summary>
    public RecordCheck Of(string collection, int? id = null) => new(this, collection, id);

    /// <summary>Reports a required record that is missing.</summary>
    public void Missing(string collection, string problem) => Report(_source.FindCollection(collection), collection, problem, null);

    private void Report(DesignNode? place, string field, string problem, DesignFieldSchema? about)
    {
        if (place == null)
        {
            _faults.Add(field, problem);
        }
        else
        {
            _faults.AddRule(place, field, problem, about);
        }
    }

    public readonly record struct RecordCheck(DesignRules Rules, string Collection, int? Id)
    {
        /// <param name="field">The field that breaks the rule, or empty if it is the record as a whole.</param>
        public void Must(bool holds, string field, string problem)
        {
            if (holds)
            {
                return;
            }

            var record = Id == null ? Collection : $"{Collection}[{Id}]";
            var place = Rules._source.Find(Collection, Id, field.Split('.'));
            Rules.Report(place, field.Length == 0 ? record : $"{record}.{field}", problem, DesignSchema.Find(Collection, field));
        }

        public void MustHave(object? value, string field) => Must(value is not (null or 0 or ""), field, "is required");
    }
}
