using Logic.Tests.State;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core;

namespace Logic.Tests.Rules;

/// <summary>
/// Both contexts over a minimal world: unit 1001 alone on stage 12. Everything runs as a preview first, which must roll back completely.
/// </summary>
internal sealed class SmallWorld
{
    // A shared impact writes its id to counter 10, which shows what ran.
    private const string Content = """
        embed_impacts:{
            1:{impact:ImpChangeData{parameter:10,operator:Set,value:#1}},2:{impact:ImpChangeData{parameter:10,operator:Set,value:#2}},
            3:{impact:ImpChangeData{parameter:10,operator:Set,value:#3}},4:{impact:ImpChangeData{parameter:10,operator:Set,value:#4},condition:CondStage{}}},
        scorers:{1:{id:1,label:stamina,domain:2},2:{id:2,label:mana,domain:2},10:{id:10,domain:1},11:{id:11,domain:1},12:{id:12,domain:4},13:{id:13,domain:1,log:true}},
        money_types:{5:{scorer_id:10,achiev_scorer_id:11}},
        player_settings:{mana_max:100,unit_duplicate_cost:7,stage_daily_number:3},
        stages:{12:{id:12,zone_id:3}},
        units:{1001:{id:1001,class_id:1,world_id:2,hp_max:#100,strength:#10,initiative:#30}}
        """;

    private readonly GameHost _host;

    /// <summary>The arguments are added to the default state and content.</summary>
    public SmallWorld(string state = "", string content = "", string units = "", int seed = 0)
    {
        const string unit = "{unit_id:1001,stars:1,level:1,position:1,hp_current:100,new_abilities:{BaseAttack:1}}";
        _host = new(
            Script.ToJson($"{{{Content}{Join(content)}}}"),
            Script.ToJson($"{{level:5,random_state:{seed},current_stage_id:12,isRun:true,stages:{{12:{{stage_id:12}}}},units:({unit}{Join(units)}){Join(state)}}}").Replace("\"battleState\"", "\" battleState\""));
        _host.Log.Lines.Clear();
    }

    /// <summary>Returns the state of a running battle: members by id, each in the format of <see cref="Member"/>.</summary>
    public static string Battle(string allies, string enemies) =>
        $"battleState:{{data:{{is_victory:Running,current_wave:1,current_id:7,current_units:{{{allies}}},current_mobs:{{{enemies}}}}}}}";

    /// <summary>Returns a battle member with a maximum health of 100; <paramref name="more"/> adds fields.</summary>
    public static string Member(int number, float hp, int id = 0, string type = "Mob", string more = "") =>
        $"{number}:{{id:{(id == 0 ? number : id)},current_hp:{hp},max_hp:{{Value:100}},strength:{{Base:4,Value:14}},initiative:{{Value:30}},member_type:{type},status:Live{Join(more)}}}";

    public static string Ally(float hp, int number = 1001, string more = "") => Member(number, hp, type: "Unit", more: more);

    public InternalAdditionalLogics Rules => _host.Logics;

    public ILogicAPI Sandbox => _host.Sandbox.Logic;

    public IStateAreas State => (IStateAreas)_host.Game.State;

    public IUnitData Unit => State.UnitsState.Units[0];

    /// <summary>The errors logged since the last read.</summary>
    public string Errors
    {
        get
        {
            Logger.WriteLog();
            Logger.Clear();
            var lines = string.Concat(_host.Log.Lines).Split('\n').Where(line => line.Contains("ERROR", StringComparison.Ordinal));
            var errors = string.Concat(lines.Select(line => line.Split("message: ")[^1].Split(" object type")[0] + "|"));
            _host.Log.Lines.Clear();
            return errors;
        }
    }

    public double Calculate(string formula, int? target = 1001, int? owner = null) =>
        _host.Rules.FormulaController.Calculate(Script.Formula(formula), new FormulaContext { TargetData = target is { } id ? new(owner ?? id, id) : null });

    public bool Check(string condition, int? target = 1001, int? owner = null) =>
        _host.Rules.ConditionController.Check(Script.Condition(condition), new ConditionContext { TargetData = target is { } id ? new(owner ?? id, id) : null });

    /// <summary>Runs an impact and returns its changes, excluding the player's log.</summary>
    public string[] Run(string impact, int target = 1001, int? owner = null) => Run(impact, new ImpactContext { TargetData = new(owner ?? target, target) });

    public string[] Run(string impact, ImpactContext context)
    {
        var script = Script.Impact(impact);
        var before = Describe(_host.Sandbox.State);
        _host.SandboxRules.LogAccessor.State.IsBlock = true;
        _host.Sandbox.Logic.ExecuteImpact(script, new ImpactContext { TargetData = context.TargetData }, checkCondition: true);
        _host.Sandbox.BackState();
        Assert.Equal(before, Describe(_host.Sandbox.State));

        var changes = _host.Run(() => _host.Logics.ImpactLogic.ExecuteImpact(script, context, checkCondition: true));
        Assert.Equal(Describe(_host.Game.State), Describe(_host.Sandbox.State));
        return [.. changes.Where(change => !change.StartsWith("root.log.", StringComparison.Ordinal)).Select(change => change["root.".Length..])];
    }

    /// <summary>Returns the player's log entries without their timestamps.</summary>
    public string[] ReadLog() => [.. State.LogState.Log.Select(entry => string.Join(' ', entry.Value.Params.Where(param => param.Key != "template_id").Select(param => $"{param.Key}:{param.Value}")))];

    private static string Join(string more) => more == "" ? "" : "," + more;

    private static string Describe(object state) => RandomPlay.Describe(state, typeof(IStateAreas));
}
