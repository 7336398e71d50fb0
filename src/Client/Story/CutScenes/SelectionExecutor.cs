using Client.Explorer;
using Client.Framework.Windows;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Story;

/// <summary>
/// Plays a lesson, during which the stage takes no input. It waits for the player's turn in a battle, and until no speech bubble or panel is
/// visible.
/// </summary>
public sealed class SelectionExecutor(SelectionService service, ExplorerFacade explorer, Func<bool> isStopping) : ICutSceneExecutor<ICutSceneTutorial>
{
    public CutSceneType Type => CutSceneType.Tutorial;

    public IEnumerator<Wait?> Play(ICutSceneTutorial frame)
    {
        // The control of the last lesson takes effect a frame after its press.
        yield return Wait.NextFrame;
        while (!explorer.Controller.CanLessonRun || (explorer.Controller.HasSpeech && service.Darkens(frame)))
        {
            service.ReleaseInput();
            yield return Wait.NextFrame;
            if (isStopping())
            {
                yield break;
            }
        }

        explorer.Controller.SetActivationState(ActivationState.ShowGui);
        yield return GuiProgressData.WaitForCallback(done => service.SelectData(frame, done));
        explorer.Controller.SetActivationState(ActivationState.HideGui);
    }
}
