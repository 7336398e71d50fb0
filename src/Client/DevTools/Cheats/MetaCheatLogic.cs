/*
 * Offers single calls that grant units, experience and resources, move tasks forward and open two
 * windows for a test. Several methods only pass their arguments on to a command. The task methods
 * look the task up with FindTask and then write to the scorer that measures its progress.
 * GrantGodModeUnit is static so that KordumlCheatLogic can use it with nothing but the context.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Screens.Units;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.DevTools;

/// <summary>Cheats for travellers, resources and tasks.</summary>
public sealed class MetaCheatLogic(IClientLogicContext context, IGuiService gui)
{
    internal const int GodModeUnitId = 1907;

    private const int GodModeImpactId = 1930;
    private const int TestImpactId = 2696;
    private const int MissionsUnitId = 193;

    public void ExecuteImpactGodMode() => GrantGodModeUnit(context);

    public void TestImpact() => context.Commands.CheatExecuteImpact(TestImpactId);

    public void AddAllResources() => context.Commands.AddAllEquipments();

    public void AddPlayerExp(int value) => context.Commands.AddPlayerExp(value);

    public void AddUnitExp(int unitId, int value) => context.Commands.AddUnitExp(unitId, value);

    public void AddUnitShards(int unitId, int shards) => context.Commands.AddUnitShards(unitId, shards);

    /// <summary>
    /// The goal is a formula evaluated against the present state, so it is worked out at the call.
    /// The scorer is set to the result at once; an unknown id changes nothing.
    /// </summary>
    public void FinishProgresAchievement(int achievementId)
    {
        if (FindTask(achievementId) is { } task)
        {
            context.Commands.SetScorerValue(task.ScorerId, (int)context.Logic.GetStateFormula().Calculate(task.Value));
        }
    }

    public void IncreaseProgressAchievement(int achievementId)
    {
        if (FindTask(achievementId) is { } task)
        {
            // A scorer without an entry counts as 0, so the first call sets 1; a scorer at 4 goes
            // to 5.
            context.Commands.SetScorerValue(task.ScorerId, (int)context.State.ScorersState.Values.GetValueOrDefault(task.ScorerId) + 1);
        }
    }

    /// <summary>
    /// The ids come from the task table itself, so the lookup in FinishProgresAchievement finds
    /// each of them. A type without tasks does nothing.
    /// </summary>
    public void FinishProgressGroupAchievement(TaskType type)
    {
        foreach (var task in context.Static.TasksStatic.Tasks.Where(task => task.Value.Type == type))
        {
            FinishProgresAchievement(task.Key);
        }
    }

    [OpensWindow]
    public void TestRateApp() => gui.GetData<RateAppModel>().Show();

    // The design data need not have that traveller.
    [OpensWindow]
    public void TestUnitMissions() => gui.GetData<UnitMissionsModel>().Show(model =>
        model.Init(context.Static.UnitsStatic.Units.ContainsKey(MissionsUnitId) ? MissionsUnitId : context.State.UnitsState.Units[0].Id));

    // A record that holds only shards doesn't count as owning the traveller.
    internal static void GrantGodModeUnit(IClientLogicContext context)
    {
        // Once the unit has a star, further calls send no command. A record with zero stars still
        // gets the impact.
        if (!context.State.UnitsState.Units.Any(unit => unit.Id == GodModeUnitId && unit.Stars.Value > 0))
        {
            context.Commands.CheatExecuteImpact(GodModeImpactId);
        }
    }

    /// <summary>
    /// An unknown id is logged as an error and yields null, which both callers take as a sign to do
    /// nothing.
    /// </summary>
    private ITask? FindTask(int id)
    {
        if (!context.Static.TasksStatic.Tasks.TryGetValue(id, out var task))
        {
            ErrorUtility.Error($"Missing achievement id = {id}", LogSystemType.Default);
        }

        return task;
    }
}
