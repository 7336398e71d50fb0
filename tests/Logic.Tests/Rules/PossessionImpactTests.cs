/*
 * Runs design scripts in a fresh SmallWorld and checks what they do to the player's money, items,
 * experience, stage counters, stage access and achievements. The main table pairs a script with
 * the state changes it makes, in order, and with the entries it leaves in the player's log.
 * SmallWorld.Run returns the changes; ReadLog and Errors are read after it, because the run fills
 * them.
 */
namespace Logic.Tests.Rules;

public class PossessionImpactTests
{
    private const string Counter = "global_scorers.map.set.";
    /// <summary>
    /// SmallWorld's content makes counter 1 stamina and counter 2 mana, so mana reaching 100 reads
    /// as this prefix followed by 2.100.
    /// </summary>
    private const string Stage = "stages.map.12.stageData.scorers.map.set.";

    /// <summary>Currency 5 is stored in counter 10, which holds 80; its lifetime total is in counter 11.</summary>
    public static TheoryData<string, string[], string[]> Changes => new()
    {
        { "ImpChangeMoney{money_type_id:5,operator:Add,value:#30.9}", [$"{Counter}10.110", $"{Counter}11.0", $"{Counter}11.30"], ["operator:2 money_type_id:5 value:30"] },
        { "ImpChangeMoney{money_type_id:5,operator:Set,value:#50}", [$"{Counter}10.50"], ["operator:1 money_type_id:5 value:50"] },
        { "ImpChangeMoney{money_type_id:5,operator:Add,value:#-80}", [$"{Counter}10.0", "global_scorers.map.remove.10"], ["operator:2 money_type_id:5 value:-80"] },
        { "ImpChangeData{parameter:10,operator:Add,value:#5}", [$"{Counter}10.85", $"{Counter}11.0", $"{Counter}11.5"], ["operator:2 money_type_id:5 value:5"] },
        { "ImpChangeData{parameter:13,operator:Set,value:#7}", [$"{Counter}13.0", $"{Counter}13.7"], ["parameter:13 operator:1 value:7 stage_id:12"] },
        { "ImpChangeItem{item_id:4,operator:Set,value:#5}", ["storage.map.set.4.5"], ["item_id:4 value:2", "item_id:4 value:5"] },
        { "ImpChangeItem{item_id:4,value:#-3}", ["storage.map.set.4.0", "storage.map.remove.4"], ["item_id:4 value:-3", "item_id:4 value:-3"] },
        { "ImpChangeItem{item_id:4,operator:Add,value:#2,inventory:true}", ["inventory.map.set.4.0", "inventory.map.set.4.2"], ["item_id:4 value:2"] },
        { "ImpPlayerExp{value:#9.9}", ["exp.9"], [] },
        { "ImpBuff{buff_id:50,value:#2}", ["player_buffs.map.set.50.2"], [] },
        { "ImpChangeMana{value:#10}", [$"{Stage}2.100"], [] },
        { "ImpChangeMana{value:#10,oversize:true}", [$"{Stage}2.105"], [] },
        { "ImpChangeMana{value:#-200}", [$"{Stage}2.0"], [] },
        { "ImpChangeStamina{value:#-3}", [$"{Stage}1.4"], [] },
        { "ImpStageAccess{stage_id:13,access:Unlock}", ["stages.map.set.13.13False00", "stages.map.13.stageData.unlock.True", "stages.map.13.stageData.daily_number.3"], ["stage_id:13 access:1"] },
        { "ImpStageAccess{stage_id:14,access:Unlock}", [], ["stage_id:14 access:1"] },
        { "ImpStageAccess{stage_id:14,access:Lock}", ["stages.map.14.stageData.unlock.False"], ["stage_id:14 access:2"] },
        { "ImpAchievementRemove{achievement_id:8}", ["achievements.map.8.taskData.complete.False"], [] },
        { "ImpLogEvent{event_id:3,event_value:4}", [], ["event_id:3 event_value:4"] },
    };

    /// <summary>
    /// Amounts lose their fraction: 80 plus 30.9 gives 110. A global counter or item not yet held
    /// is written as 0 before its new value, and one that falls to 0 is set to 0 and then removed.
    /// Mana stops at mana_max, so 95 plus 10 gives 100, or 105 with oversize.
    /// </summary>
    [Theory]
    [MemberData(nameof(Changes))]
    public void ImpactsChangeAndLogPossessions(string script, string[] changes, string[] log)
    {
        // Stage 13 is in the content but not in the state, so unlocking it creates its entry, with
        // daily_number 3 taken from stage_daily_number. Stage 14 is already unlocked, so unlocking
        // it again changes nothing but is still logged.
        var world = new SmallWorld(
            "global_scorers:{10:80},storage:{4:3},achievements:{8:{complete:true}},stages:{12:{stage_id:12,scorers:{1:7,2:95}},14:{stage_id:14,unlock:true,daily_number:1}}",
            "items:{4:{}},stages:{12:{},13:{},14:{}}");

        Assert.Equal(changes, world.Run(script));
        Assert.Equal(log, world.ReadLog());
    }

    [Fact]
    public void OutsideARunThereIsNeitherManaNorStamina()
    {
        // Both keys repeat ones in SmallWorld's default state, and the errors expected below
        // depend on these later values winning.
        var world = new SmallWorld("isRun:false,current_stage_id:-1");

        // All four impacts share one container, which also shows that a refused impact reports an
        // error and lets the next one run.
        Assert.Empty(world.Run("ImpContainer{block:[ImpChangeMana{value:#10},ImpChangeStamina{value:#-3},ImpChangeData{parameter:1,operator:Set,value:#1},ImpAchievementRemove{achievement_id:9}]}"));

        Assert.Equal(
            "Attempting to record mana for stage outside of explorer|Explore not running|Trying to read counter for stage outside explorer. id = 1|no task id = 9|",
            world.Errors);
    }

    [Fact]
    public void StageObjectStateIsReplacedWhole()
    {
        // Fields the script leaves out, such as backlight, are written as False, and a single
        // change carries the whole object.
        var changes = new SmallWorld().Run("ImpChangeInteractiveObject{interactive_object_id:81,availibility:NoVisible,danger:true}");

        Assert.Equal(
            ["stages.map.12.stageData.interactive_objects.map.set.81.availibility:NoVisible|backlight:False|minimap_visability:False|impassable:False|danger:True"],
            changes);
    }
}
