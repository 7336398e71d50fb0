using ContentBuilder.Design.Rules;
using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Templates;

/// <summary>Finds what the scripts of a stage expect of its scene.</summary>
internal static class StageScripts
{
    public static IEnumerable<IImpact> ImpactsOf(this IStaticData data, IInteractiveObject thing) =>
        thing.Activations.Values.SelectMany(activation => data.WithCutScenes(activation.Impact));

    public static IEnumerable<T> OfKind<T>(this IEnumerable<IImpact> impacts, ImpactType kind) =>
        impacts.Where(impact => impact.TemplateLabel == kind).Cast<T>();

    /// <summary>The ids of the action scenes that the stage's cut scenes play.</summary>
    public static IEnumerable<string> ActionScenesOf(this IStaticData data, IStage stage)
    {
        var world = data.ExplorerStatic;
        var rooms = world.Rooms.Values.Where(room => room.StageId == stage.Id).ToList();
        var impacts = rooms.Select(room => room.Impact).Append(stage.ImpactInit).SelectMany(data.WithCutScenes)
            .Concat(world.Objects.Values.Where(thing => rooms.Exists(room => room.Id == thing.RoomId)).SelectMany(data.ImpactsOf));
        return data.FramesOf(impacts).Where(frame => frame.TemplateLabel == CutSceneType.ActionScene)
            .Select(frame => ((ICutSceneAction)frame).OrvanId).OfType<string>().Distinct();
    }

    /// <summary>All that the script can run, also from the frames of the cut scenes that it starts.</summary>
    private static IEnumerable<IImpact> WithCutScenes(this IStaticData data, IImpact? script)
    {
        var impacts = data.Impacts(script).ToList();
        var frames = data.FramesOf(impacts).Where(frame => frame.TemplateLabel == CutSceneType.Impact);
        return impacts.Concat(frames.SelectMany(frame => data.Impacts(((ICutSceneImpact)frame).Impact)));
    }

    private static IEnumerable<ICutSceneFrame> FramesOf(this IStaticData data, IEnumerable<IImpact> impacts) =>
        impacts.OfKind<IImpactCutSceneData>(ImpactType.ImpCutScene)
            .SelectMany(impact => data.CutScenesStatic.CutScenes[impact.CutSceneId].Frames.Values)
            .Select(frame => frame.Data).OfType<ICutSceneFrame>();
}
