/*
 * Finds out what art a stage will need by playing its scripts on the emulated logic, then caches
 * it before the player sees the stage. Run collects the scripts, and Emulate executes them one by
 * one, follows a battle that a script opens, and rolls the state back. The names gather in one
 * shared EmulateCutSceneResult, whose sets drop repeats. Summoned foes are found differently, by
 * searching the impacts without executing them. The art is cached as temporary resources, which
 * ExplorerInitalizer clears when the stage is left.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Engine.Assets;
using Engine.Loop;
using Engine.Templates;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Caches the foes, dialogue pictures and joining units of a stage. It finds them by running the stage's scripts in the sandbox.</summary>
public sealed class SetExplorerResourcesScenario(int stageId) : BaseYieldScenario
{
    private IEmulateLogicContext _emulate = null!;
    private IResourceService _resources = null!;

    private IExplorerStatic Design => _emulate.Static.ExplorerStatic;

    [Inject]
    public void Init(IEmulateLogicContext emulate, IResourceService resources)
    {
        _emulate = emulate;
        _resources = resources;
    }

    protected override IEnumerator<Wait?> Run()
    {
        var stage = Design.Stages[stageId];
        // OpenSelectionScenario treats this zone's art as present without a download, and nothing
        // is cached for it here either.
        if (Design.Zones[stage.ZoneId].OrvanId == HardCodeIds.TutorialZone)
        {
            yield break;
        }

        var found = EmulateCutSceneExecutor.Collect(_emulate, (_, result) => GetScripts(stage).ForEach(script => Emulate(script, result)));
        // Evaluated only when the request below reads it. That is after the rollbacks, but it uses
        // static data alone, so they don't affect it.
        var joiningUnits = stage.UnitsAdd.Values.Select(id => GetFigure(_emulate.Static.UnitsStatic.Units[id].OrvanId));
        // A dialogue's backdrop is the drawing of its room, which arrives with the stage's scene.
        var pictures = found.CutScenes.Except(GetRooms().Select(room => room.OrvanId!));
        // The three requests are created before the first is awaited, so they can load side by
        // side, and the order of the waits doesn't matter.
        Wait[] requests = [Cache<Template>(found.Mobs), Cache<Picture>(pictures), Cache<Template>(joiningUnits)];
        foreach (var request in requests)
        {
            yield return request;
        }
    }

    private static string GetFigure(string? orvanId) => ResourceUtility.BuildId(orvanId, ResourceType.Sprite);

    private List<IRoom> GetRooms() => [.. Design.Rooms.Values.Where(room => room.StageId == stageId)];

    /// <summary>
    /// Puts the stage's own script first, then those of its rooms, then the activations of the
    /// objects in these rooms, by key within each object. Missing scripts are null and OfType drops
    /// them: a stage script, two rooms of which one has a script, and an object with two
    /// activations give four scripts.
    /// </summary>
    private List<IImpact> GetScripts(IStage stage)
    {
        var rooms = GetRooms();
        var activations = Design.Objects.Values
            .Where(thing => rooms.Exists(room => room.Id == thing.RoomId))
            .SelectMany(thing => thing.Activations.OrderBy(entry => entry.Key))
            .Select(entry => entry.Value.Impact);
        return [.. rooms.Select(room => room.Impact).Prepend(stage.ImpactInit).Concat(activations).OfType<IImpact>()];
    }

    /// <summary>
    /// Plays one script as if the run were already on this stage. The rollback is in the finally
    /// block, so a script that throws leaves no changes for the next one, while the names found
    /// before the exception stay in the result.
    /// </summary>
    private void Emulate(IImpact script, EmulateCutSceneResult result)
    {
        try
        {
            // Set for each script: the rollback undoes these too.
            _emulate.State.ExplorerState.IsRun = true;
            _emulate.State.ExplorerState.StageId = stageId;
            _emulate.State.LogState.IsBlock = true;
            Execute(script);
            EmulateBattle(result);
        }
        catch (Exception exception)
        {
            // One faulty script must not keep the player out of the stage.
            ErrorUtility.SendError(exception);
        }
        finally
        {
            _emulate.BackState();
        }
    }

    /// <summary>
    /// Does nothing if the script opened no battle. The foes of the waves are gathered before the
    /// battle's scripts run, so they are kept even if one of those scripts throws.
    /// </summary>
    private void EmulateBattle(EmulateCutSceneResult result)
    {
        if (_emulate.State.BattleState.Data is not { } battle)
        {
            return;
        }

        var scripts = _emulate.Logic.GetBattleImpacts();
        foreach (var wave in battle.StackMobs.Keys.Select(key => battle.StackMobs[key]))
        {
            foreach (var key in wave.MobData.Keys)
            {
                AddMob(Design.Mobs[wave.MobData[key].Id], result);
            }
        }

        foreach (var script in scripts.OfType<IImpact>())
        {
            Execute(script);
        }
    }

    // A summoned foe is in no wave, and its figure is loaded synchronously in the middle of a turn.
    private void AddMob(IMob mob, EmulateCutSceneResult result)
    {
        // The set also marks the foes already visited, which ends the recursion: if A summons B
        // and B summons A, the second visit to A stops here.
        if (!result.Mobs.Add(GetFigure(mob.OrvanId)))
        {
            return;
        }

        // Abilities without parameters match no foe. The foe's own script is searched along with
        // its abilities, because either can summon.
        var abilities = _emulate.Static.UnitsStatic.Abilities.Values.Where(ability => ability.Params?.MobId == mob.Id);
        foreach (var summonedId in abilities.Select(ability => ability.Impact).Append(mob.Impact).SelectMany(FindSummons))
        {
            AddMob(Design.Mobs[summonedId], result);
        }
    }

    /// <summary>
    /// Walks down through the impacts that hold others and returns the ids of the foes they can
    /// summon. A random choice yields the summons of all its branches, as any of them may come up:
    /// a container with a summon of 7 and a choice between 8 and 9 gives 7, 8 and 9. An embedded
    /// impact is looked up by id and its content searched. Null and other kinds give nothing, so a
    /// new kind that wraps impacts needs its own case, or its summons are missed.
    /// </summary>
    private IEnumerable<int> FindSummons(IImpact? script) => script?.TemplateLabel switch
    {
        ImpactType.UnitImpSummon => [((IUnitImpactSummon)script).MobId],
        ImpactType.ImpContainer => ((IImpactContainer)script).Impacts.Values.SelectMany(FindSummons),
        ImpactType.UnitImpContainer => ((IUnitImpactContainer)script).Impacts.Values.SelectMany(FindSummons),
        ImpactType.UnitImpExecute => FindSummons(((IUnitImpactExecute)script).ImpactUnit),
        ImpactType.ImpRandomWeight or ImpactType.UnitImpRandomWeight =>
            ((IImpactRandomWeight)script).Weights.Values.SelectMany(choice => FindSummons(choice.Impact)),
        ImpactType.ImpEmbed => FindSummons(((IImpactExecute)_emulate.Static.SettingsStatic.Impacts[((IImpactEmbed)script).ImpactId]).Impact),
        _ => [],
    };

    /// <summary>
    /// Conditions are not checked: one that fails now may hold when the player gets there, and the
    /// art must be ready then.
    /// </summary>
    private void Execute(IImpact script) => _emulate.Logic.ExecuteImpact(script, new ImpactContext(), checkCondition: false);

    /// <summary>
    /// The wait ends when the downloader calls back; the type argument decides what kind of asset
    /// the names are loaded as.
    /// </summary>
    private Wait Cache<T>(IEnumerable<string> names)
        where T : class => GuiProgressData.WaitForCallback(done => _resources.Downloader.CacheTempResources<T>(names, done));
}
