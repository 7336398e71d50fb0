/*
 * Tests the cheat commands in three settings: a stage run, the player's resources and a battle.
 * Commands go through GameHost.Send, so each must also give the same result as a preview and roll
 * back. Every test starts from the same content and player, and its steps build on one another, so
 * their order matters.
 */
using Logic.Tests.Rules;
using RiziVuder.Data;
using RiziVuder.Logic.State;

namespace Logic.Tests.Meta;

public class CheatTests
{
    /// <summary>
    /// Stage 12 copies scorer 23, the third star's goal, into scorer 10 when it finishes, so scorer
    /// 10 shows whether the stars were set by then. Scorer 10 is also what money type 2 pays into.
    /// Unit 1003 exists in the content, but the player doesn't own it.
    /// </summary>
    private readonly GameHost _host = new(
        Script.ToJson("""
            {scorers:{1:{id:1,label:stamina,domain:2},10:{id:10,domain:1},11:{id:11,domain:2},
                20:{id:20,label:goal,domain:2},21:{id:21,label:star_1_goal,domain:2},22:{id:22,label:star_2_goal,domain:2},23:{id:23,label:star_3_goal,domain:2},24:{id:24,label:plot_stage,domain:1}},
            money_types:{2:{scorer_id:10}},
            stages:{12:{id:12,impact_finish:ImpChangeData{parameter:10,operator:Set,value:FormulaScorer{scorer:23}}}},
            embed_impacts:{3:{impact:ImpChangeData{parameter:10,operator:Set,value:#33}}},
            items:{40:{},41:{type:Chest}},
            units:{1001:{hp_max:#100,rarities:[{stars:1,shards:10}]},1002:{hp_max:#80,rarities:[{stars:1,shards:10}]},1003:{hp_max:#60,rarities:[{stars:1,shards:10}]}},
            unit_levels:[{level:1},{level:2,exp_min:50}],perks:{7:{unit_id:1001}},
            mobs:{2001:{hp_max:#40}}}
            """),
        Script.ToJson("""
            {level:1,current_stage_id:-1,global_scorers:{24:3},units:({unit_id:1001,stars:1,level:1,position:1,hp_current:50},{unit_id:1002,stars:1,level:1})}
            """));

    /// <summary>
    /// Usable only once a test has assigned battle data, because the state starts without any.
    /// </summary>
    private IBattleStateData Battle => _host.Rules.BattleAccessor.State.Data!;

    [Fact]
    public void CheatRunIgnoresStageRequirements()
    {
        _host.Send(commands => commands.CheatStartExplorer(12));
        _host.Send(commands => commands.SetStamina(9));
        _host.Send(commands => commands.SetScorerValue(11, 5));
        _host.Send(commands => commands.DeadAllUnits());
        var stage = _host.Rules.ExplorerAccessor.State.Stages[12];
        // Scorers 1 and 11 have domain 2 and are kept with the stage, while 10 and 24, with domain
        // 1, are read through Read.
        Assert.Equal((9, 5), (stage.Values[1], stage.Values[11]));
        Assert.Equal([(1, 0f), (2, 0f)], _host.Rules.UnitsAccessor.State.Units.Select(unit => (unit.ExplorerPosition, unit.CurrentHp)));

        // Ending the run raises the plot stage from 3 to 4 and resets the current stage to -1.
        _host.Send(commands => commands.CheatEndExplorer());

        // The reward script ran after all stars were set.
        Assert.Equal((1, 4, -1), (Read(10), Read(24), _host.Rules.ExplorerAccessor.CurrentStage));
        _host.Send(commands => commands.CheatStartExplorer(12));
        // A run started by the cheat can also be ended by the ordinary command.
        _host.Send(commands => commands.FinishExplore());
        Assert.False(_host.Rules.ExplorerAccessor.State.IsRun);
    }

    [Fact]
    public void CheatsGrantTheRequestedResources()
    {
        _host.Send(commands => commands.AddAllEquipments());
        // The plain item is granted ten times and the chest item twice; the two chests also appear
        // in Chests.
        Assert.Equal([(40, 10), (41, 2)], _host.Rules.InventoryAccessor.State.Inventories.Select(item => (item.Key, item.Value)));
        Assert.Equal((10000000, 2), (Read(10), _host.Rules.InventoryAccessor.State.Chests.Count));

        _host.Send(commands => commands.SetItemValue(40, 3));
        _host.Send(commands => commands.SetScorerValue(10, 7));
        // The first star costs 10 shards, so 12 are enough to give the player unit 1003 with one
        // star.
        _host.Send(commands => commands.AddUnitShards(1003, 12));
        _host.Send(commands => commands.SetPerkStars(1001, 7, 3));
        _host.Send(commands => commands.AddUnitExp(1001, 70));
        var units = _host.Rules.UnitsAccessor;
        // Level stays 1 although 70 experience passes the 50 that level 2 asks for: adding
        // experience doesn't raise the level by itself.
        Assert.Equal((3, 7, 1, 3, 1), (_host.Rules.InventoryAccessor.State.Inventories[40], Read(10), units.GetUnit(1003).Data.Stars, units.GetUnit(1001).Data.PerkStars[7], units.GetUnit(1001).Data.Level));

        _host.Send(commands => commands.CheatExecuteImpact(3));
        Assert.Equal(33, Read(10));
    }

    [Fact]
    public void CheatsAddAndRemoveBattleMembers()
    {
        // With no battle the three commands are accepted but change nothing, hence the empty
        // lists.
        Assert.Empty(_host.Send(commands => commands.SetBattleUnit(1002, 1)));
        Assert.Empty(_host.Send(commands => commands.AddMob(2001, 1)));
        Assert.Empty(_host.Send(commands => commands.CheatEndBattle()));
        _host.Run(() =>
        {
            _host.Rules.BattleAccessor.State.Data = _host.Rules.BattleAccessor.Factory.CreateBattleData(null, null);
            Battle.Status = BattleStatus.Running;
        });

        _host.Send(commands => commands.SetBattleUnit(1001, 1));
        _host.Send(commands => commands.SetBattleUnit(1003, 2)); // the player hasn't got this one yet
        // Slot 1 is taken by unit 1001, so 1002 replaces it: 1001 leaves the battle and its
        // explorer position becomes -1. The two remaining allies have the full health from the
        // content, 80 and 60.
        _host.Send(commands => commands.SetBattleUnit(1002, 1));
        Assert.Equal([(1002, 80f), (1003, 60f)], Battle.Allies.Select(ally => (ally.Key, ally.Value.CurrentHp)).Order());
        Assert.Equal([-1, 1, 2], _host.Rules.UnitsAccessor.State.Units.Select(unit => unit.ExplorerPosition));

        // Goes one past the last slot that takes a mob: the check below finds nobody at position
        // 5.
        for (var slot = 1; slot <= 5; slot++)
        {
            _host.Send(commands => commands.AddMob(2001, slot));
        }

        // The id -1 empties the slot, here slot 2, leaving 1, 3 and 4.
        _host.Send(commands => commands.AddMob(-1, 2));
        Assert.Equal([1, 3, 4], Battle.Enemies.Select(enemy => enemy.Value.Position).Order());
        // Allies are addressed by unit id and enemies by their number in the battle. With true the
        // member has full health, 80; with false it is left with 1.
        _host.Send(commands => commands.SetHp(1002, hp: true));
        _host.Send(commands => commands.SetHp(1, hp: false));
        Assert.Equal((80, 1), (Battle.Allies[1002].CurrentHp, Battle.Enemies[1].CurrentHp));

        // Given one enemy's number, the command still brings down the whole side: the health of
        // all enemies sums to 0 and the battle is won.
        _host.Send(commands => commands.BattleDeathUnit(3));
        Assert.Equal((BattleStatus.Win, 0), (Battle.Status, Battle.Enemies.Sum(enemy => enemy.Value.CurrentHp)));
    }

    private long Read(int scorer) => _host.Logics.ScorersLogic.GetScorer(scorer, 0);
}
