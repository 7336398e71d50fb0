using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the cut-scenes and to which ones the player has seen.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class CutSceneAccessor
{
    public ICutSceneState State { get; set; } = null!;

    public ICutScenesStatic Static { get; set; } = null!;

    /// <summary>Returns the first cut-scene if the id is unknown.</summary>
    [Query]
    public ICutScene? GetCutScene(int id)
    {
        if (Static.CutScenes.TryGetValue(id, out var cutScene))
        {
            return cutScene;
        }

        Logger.Error($"No cutscene id = {id}", this);
        return Static.CutScenes.Values.FirstOrDefault();
    }

    [Query]
    public bool IsCompleteCutScene(int id) => State.CompletedCutScene.ContainsKey(id);

    public void CompleteCutScene(int id) => State.CompletedCutScene[id] = true;
}
