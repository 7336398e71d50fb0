using Client.Explorer;
using Client.Framework.App;
using Client.Startup;
using Client.Story;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Flow;

/// <summary>Plays the cut-scenes that scripts ask for, one at a time.</summary>
public sealed class CutSceneImpactExecutor(ITutorialSettings settings, CutSceneService service, GameLoop loop) : IImpactExecutor<IImpactCutSceneData>
{
    private int? _runningId;

    public ImpactType Id => ImpactType.ImpCutScene;

    public void Execute(IImpactCutSceneData data)
    {
        if (!settings.ShowTutorial)
        {
            return;
        }

        if (_runningId != null)
        {
            ErrorUtility.Error("It is impossible to start the cutscene yet. Another cutscene is still running. "
                + $"Running cutscene id = {_runningId}. New cutscene id = {data.CutSceneId}", LogSystemType.Default);
        }

        if (_runningId != data.CutSceneId)
        {
            loop.Start(Play(data.CutSceneId));
        }
    }

    private IEnumerator<Wait?> Play(int id)
    {
        while (_runningId != null)
        {
            yield return Wait.EndOfFrame;
        }

        _runningId = id;
        // The impact runs inside a command, which must end before the cut-scene sends its own.
        yield return Wait.EndOfFrame;
        service.StartCutScene(id, finished: () => _runningId = null);
    }
}
