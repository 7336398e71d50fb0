using RiziVuder;

namespace ContentBuilder.Design.Rules;

/// <summary>What the records must be to each other; each break of a rule would show only in the middle of a game.</summary>
public sealed class DesignRules
{
    private readonly DesignCompiler _source;
    private readonly DesignFaults _faults;

    private DesignRules(IStaticData data, DesignCompiler source, DesignFaults faults) => (Data, _source, _faults) = (data, source, faults);

    public IStaticData Data { get; }

    public static void Check(IStaticData data, DesignCompiler source, DesignFaults faults)
    {
        var rules = new DesignRules(data, source, faults);
        NameRules.Check(rules);
        SettingsRules.Check(rules);
        PlayerRules.Check(rules);
        UnitRules.Check(rules);
        AbilityRules.Check(rules);
        WorldRules.Check(rules);
        EconomyRules.Check(rules);
    }

    /// <summary>A fault of one record, or of a single record when it has no id.</summary>
    public void Fault(string collection, int? id, string field, string problem)
    {
        var record = id == null ? collection : $"{collection}[{id}]";
        Report(_source.Find(collection, id, field.Split('.')), field.Length == 0 ? record : $"{record}.{field}", problem);
    }

    /// <summary>Something that no record holds, though one must.</summary>
    public void Missing(string collection, string problem) => Report(_source.FindCollection(collection), collection, problem);

    public void FaultIf(bool isBroken, string collection, int? id, string field, string problem)
    {
        if (isBroken)
        {
            Fault(collection, id, field, problem);
        }
    }

    private void Report(DesignNode? place, string field, string problem)
    {
        if (place == null)
        {
            _faults.Add(field, problem);
        }
        else
        {
            _faults.AddRule(place, field, problem);
        }
    }
}
