using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;

namespace Logic.Tests.Rules.Battle;

/// <summary>
/// A battle on stage 12, played through commands. Unit 1001 has 100 health and abilities 1 (hits for 10) and 2 (does nothing); mob 7 has
/// 50 health and does nothing. Each test adds the content it needs.
/// </summary>
internal sealed class TestBattle
{
    public const int Unit = 1001;
    public const string OneMob = "[{mob_id:7,wave:1,position:1}]";

    private const string Scripts = """
        scorers:{1:{id:1,label:stamina,domain:2},2:{id:2,label:mana,domain:2},10:{id:10,domain:1}},
        money_types:{5:{scorer_id:10}},
        player_settings:{mana_max:10},
        player_levels:{1:{level:1}},
        stages:{12:{id:12}},
        """;

    private const string Abilities = """
        1:{id:1,params:{unit_id:1001},activation:TriggerManual{},influence_type:{0:Attack},impact_unit:UnitImpExecute{target:Target,condition_type:1,impact_unit:UnitImpHp{value:#-10}}},
        2:{id:2,params:{unit_id:1001},activation:TriggerManual{}}
        """;

    public TestBattle(
        string abilities = "", string mob = "", string mobs = OneMob, string battle = "", string content = "", string state = "", string team = "", float hp = 100, int mana = 0)
    {
        Host = new(
            Script.ToJson($$"""
                { {{Scripts}}
                units:{1001:{id:1001,hp_max:#100,strength:#10,initiative:#30},1002:{id:1002,hp_max:#100,strength:#10,initiative:#30},1003:{id:1003,hp_max:#100,rarities:[{stars:1,shards:10}]} },
                abilities:{ {{Abilities}}{{Join(abilities)}} },
                mobs:{7:{id:7,hp_max:#50,strength:#5,initiative:#40{{Join(mob)}} },8:{id:8,hp_max:#80} },
                embed_impacts:{1:ImpMobsAttack{orvan_id:foes,mobs:{{mobs}}{{Join(battle)}} } }{{Join(content)}} }
                """),
            Script.ToJson($$"""
                {level:1,current_stage_id:12,isRun:true,stages:{12:{stage_id:12,scorers:{ {{(mana == 0 ? "" : $"2:{mana}")}} } } },
                units:({unit_id:1001,stars:1,level:1,position:1,hp_current:{{hp}} }{{Join(team)}}){{Join(state)}} }
                """));
    }

    public GameHost Host { get; }

    public ICommands Commands => Host.Game.Commands;

    /// <summary>The battle as the client sees it.</summary>
    public IBattleStateDataClient? Data => Host.Game.State.BattleState.Data.Value;

    public long Money => Host.Game.State.ScorersState.Values.GetValueOrDefault(10);

    public long Mana => Host.Game.State.ExplorerState.Stages[12].Values.GetValueOrDefault(2);

    public IMemberBattleDataClient Enemy(int id = 0) => Data!.Enemies[id];

    public IMemberBattleDataClient Ally(int id = Unit) => Data!.Allies[id];

    public TestBattle Generate()
    {
        Host.Game.Logic.ExecuteImpact(Host.Game.Static.SettingsStatic.Impacts[1], null, checkCondition: true);
        return this;
    }

    /// <summary>Sets the battle up, starts it and shows the start.</summary>
    public TestBattle Start()
    {
        Generate();
        Play(commands => commands.StartBattle(null));
        return this;
    }

    /// <summary>Runs a command, plays its frames and returns the phases that had any.</summary>
    public BattleTurnResultType[] Play(Action<ICommands> command)
    {
        command(Commands);
        return Host.PlayFrames();
    }

    /// <summary>Registers a client executor for <c>ImpShake</c> that runs when its frame is played.</summary>
    public void OnShake(Action action) => Host.Logics.ImpactController.RegisterImpact<RiziVuder.Logic.Static.IImpact>(
        ImpactType.ImpShake, (_, _) => Host.Logics.ApplyChangeLogic.BatchAction(action));

    /// <summary>Returns the errors logged since the last call.</summary>
    public string[] TakeErrors()
    {
        string[] errors =
        [
            .. Host.Log.Lines.SelectMany(line => line.Split('\n')).Where(line => line.Contains("!!!ERROR!!!"))
                .Select(line => line.Split("message: ")[1].Split(" object type")[0]),
        ];
        Host.Log.Lines.Clear();
        return errors;
    }

    private static string Join(string text) => text == "" ? "" : "," + text;
}
