/*
 * Gathers the picture ids of cut-scenes by walking their frames in a sandbox context. Collect
 * creates an executor with an empty result, registers it for the cut-scene impact while the
 * caller's delegate runs, and returns that result. Cut-scenes started by the delegate directly, or
 * through an impact during that time, therefore add to the same result.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

namespace Client.Flow;

/// <summary>Replaces the cut-scene executor in the sandbox: collects the pictures of a cut-scene instead of showing them.</summary>
public sealed class EmulateCutSceneExecutor(IEmulateLogicContext context, EmulateCutSceneResult result)
    : IBaseImpactExecutor<IImpactCutSceneData, IImpactContext>
{
    public int TemplateId => (int)ImpactType.ImpCutScene;

    /// <summary>Returns the pictures of all cut-scenes that play outside stages.</summary>
    public static IReadOnlySet<string> FindLobbyPictures(IEmulateLogicContext context) => Collect(context, (executor, _) =>
    {
        foreach (var cutScene in context.Static.CutScenesStatic.CutScenes.Values.Where(cutScene => cutScene.ShowMeta))
        {
            executor.RunCutScene(cutScene.Id);
        }
    }).CutScenes;

    /// <summary>Runs <paramref name="emulate"/> with a new executor registered in the sandbox, and returns what was collected.</summary>
    public static EmulateCutSceneResult Collect(IEmulateLogicContext context, Action<EmulateCutSceneExecutor, EmulateCutSceneResult> emulate)
    {
        var result = new EmulateCutSceneResult();
        var executor = new EmulateCutSceneExecutor(context, result);
        context.Logic.RegisterImpact(executor);
        // The executor is unregistered even if emulate throws, as RunCutScene does for an unknown
        // id, so it doesn't stay behind in the shared context.
        try
        {
            emulate(executor, result);
        }
        finally
        {
            context.Logic.UnregisterImpact(ImpactType.ImpCutScene);
        }

        return result;
    }

    public void Execute(IImpactCutSceneData data, IImpactContext? impactContext) => RunCutScene(data.CutSceneId);

    public void RunCutScene(int cutSceneId)
    {
        var cutScene = context.State.CutSceneState.GetCutScene(cutSceneId) ?? throw new KeyNotFoundException($"No cut-scene with id {cutSceneId}");
        foreach (var (index, frame) in cutScene.Frames.OrderBy(entry => entry.Key).Select(entry => entry.Value.Data!).Index())
        {
            if (frame.TemplateLabel == CutSceneType.Impact)
            {
                // Queued for the delegate to run, not run here; FindLobbyPictures ignores the
                // queue. The index is the frame's place in key order, not its key: keys 10 and 20
                // give 0 and 1.
                result.CurrentActions.Add(() => context.Commands.RunCutSceneImpact(cutSceneId, index));
            }
            else if (frame.TemplateLabel == CutSceneType.Dialog)
            {
                AddPictures((ICutSceneDialog)frame);
            }
        }
    }

    private void AddPictures(ICutSceneDialog dialog)
    {
        var portraits = dialog.Events.Values
            .Where(entry => entry.Event?.TemplateLabel == CutSceneEventType.ChangePortrait)
            .Select(entry => ((IChangePortraitEvent)entry.Event!).IconId);
        // The background joins the portraits, empty ids are left out and the set drops repeats:
        // background a with portraits b and a adds a and b.
        result.CutScenes.UnionWith(portraits.Prepend(dialog.IconBackId).Where(id => !string.IsNullOrEmpty(id))!);
    }
}
