/*
 * Looks up one frame of a cut scene, insists that it is an impact frame, and runs its script with
 * ApplyChangeLogic in manual mode, returning to automatic mode afterwards.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Modules;

/// <summary>Applies cut-scene impacts to the player's state.</summary>
[LogicElement(ElementType.Module)]
public sealed class CutSceneModule(CutSceneAccessor cutScenes, ImpactController impact, ApplyChangeLogic frames)
{
    public static CutSceneModule CreateClient(CutSceneAccessor cutScenes, ImpactController impact, ApplyChangeLogic frames) => new(cutScenes, impact, frames);

    /// <summary>The client decides which frames play and shows the changes in sequence.</summary>
    [Command]
    public void RunCutSceneImpact(int cutsceneId, int index)
    {
        // The index is a position in key order, not a key: with keys 10, 20 and 30, index 1 means
        // key 20. A null cut scene ends in the same exception as a frame of another type.
        if (cutScenes.GetCutScene(cutsceneId)?.Frames.InKeyOrder()[index].Data is not ICutSceneImpact { TemplateLabel: CutSceneType.Impact } frame)
        {
            throw new InvalidOperationException($"RunCutSceneImpact cutsceneid = {cutsceneId} index = {index} no type impact");
        }

        frames.SetMode(ApplyMode.Manual);
        impact.ExecuteImpact(frame.Impact, impact.Empty, checkCondition: true);
        frames.BatchCutScene(0);
        frames.SetMode(ApplyMode.Auto);
    }
}
