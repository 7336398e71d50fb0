using Client.Explorer;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Services;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Story;

/// <summary>Plays a cut scene frame by frame and reports each frame to the logic.</summary>
public sealed class CutSceneService(
    IGuiService gui,
    IClientLogicContext logic,
    SelectionService selection,
    IVideoService video,
    IAudioService audio,
    ExplorerFacade explorer,
    GameLoop loop)
{
    private const int NoUnit = -1;
    private const int CalmFrames = 3;

    private int _runningCount;
    private CutSceneExecutor? _dialog;
    private bool _isStopping;

    /// <param name="finished">Called once at the end, also when no frame was played or a frame threw.</param>
    /// <param name="framePlayed">Called after every frame that was played.</param>
    public void StartCutScene(int id, Action finished, Action? framePlayed = null) => loop.Start(Run(id, finished, framePlayed));

    /// <summary>Lets no further frame begin and skips a talk or a lesson that waits for the player.</summary>
    public void Stop()
    {
        _isStopping = _runningCount > 0;
        _dialog?.Skip();
        selection.Skip();
    }

    private IEnumerator<Wait?> Run(int id, Action finished, Action? framePlayed)
    {
        _runningCount++;
        explorer.Controller.HasCutScene = true;

        // A separate coroutine, so that an exception in a frame does not skip the completion below.
        var playing = loop.Start(Play(id, framePlayed));
        var isOnStage = logic.State.ExplorerState.IsRun.Value;
        while (playing.IsRunning)
        {
            // A lesson that still waits for its moment would come in the hall.
            _isStopping |= isOnStage && !logic.State.ExplorerState.IsRun.Value;
            yield return Wait.NextFrame;
        }

        selection.ReleaseInput();
        explorer.Controller.HasCutScene = --_runningCount > 0;
        _isStopping &= _runningCount > 0;
        finished();
    }

    private IEnumerator<Wait?> Play(int id, Action? framePlayed)
    {
        var cutScene = logic.Static.CutScenesStatic.CutScenes[id];
        yield return Wait.For(WaitForStart(cutScene));
        if (cutScene.ClosePopups)
        {
            gui.Logic.CloseAllScreens();
            explorer.ClosePopup();
        }

        var frames = cutScene.Frames.OrderBy(frame => frame.Key).Select(frame => frame.Value).ToArray();
        for (var index = 0; index < frames.Length && !_isStopping; index++)
        {
            while (!explorer.Controller.CanCutsceneRun)
            {
                selection.ReleaseInput();
                yield return Wait.NextFrame;
            }

            if (!logic.Logic.CheckUnit(frames[index].Condition, NoUnit))
            {
                continue;
            }

            if (frames[index].Data?.TemplateLabel is not (CutSceneType.Tutorial or CutSceneType.Impact))
            {
                selection.ReleaseInput();
            }

            logic.Commands.SetCutScene(id, LogTutorialType.Execute, index);
            var dialog = _dialog = new CutSceneExecutor(gui, audio, explorer);
            yield return Wait.For(PlayFrame(id, index, frames[index].Data, dialog));
            _dialog = null;
            if (dialog.Reset)
            {
                logic.Commands.SetCutScene(id, LogTutorialType.Retry, index);
                index = -1;
            }

            logic.Commands.SetCutScene(id, dialog.IsSkip ? LogTutorialType.Skip : LogTutorialType.Complete, index);
            framePlayed?.Invoke();
        }
    }

    // A click of the last frames may still open a window over the hall, which would take the first lesson's control away.
    private IEnumerator<Wait?> WaitForStart(ICutScene cutScene)
    {
        var neededFrames = logic.State.ExplorerState.IsRun.Value ? 1 : CalmFrames;
        for (var calmFrames = 0; !_isStopping && calmFrames < neededFrames;)
        {
            if (CanStart(cutScene))
            {
                selection.HoldInput();
                calmFrames++;
            }
            else
            {
                selection.ReleaseInput();
                calmFrames = 0;
            }

            if (calmFrames < neededFrames)
            {
                yield return Wait.NextFrame;
            }
        }
    }

    // The hall's script runs before the hall exists, and a lesson would miss its control there.
    private bool CanStart(ICutScene cutScene) =>
        gui.Logic.CurrentLoading == null
        && (logic.State.ExplorerState.IsRun.Value
            || (gui.Logic.CurrentPersistentId == typeof(LobbyModel) && !gui.Logic.IsBlocked && (cutScene.ClosePopups || !gui.Logic.HasScreens)));

    private IEnumerator<Wait?> PlayFrame(int id, int index, ICutSceneFrame? frame, CutSceneExecutor dialog) => frame?.TemplateLabel switch
    {
        CutSceneType.Dialog => dialog.Play((ICutSceneDialog)frame),
        CutSceneType.Video => new VideoExecutor(video).Play((ICutSceneMove)frame),
        CutSceneType.Tutorial => new SelectionExecutor(selection, explorer, () => _isStopping).Play((ICutSceneTutorial)frame),
        CutSceneType.ActionScene => explorer.RunActionScene((ICutSceneAction)frame),
        CutSceneType.Impact => PlayImpact(id, index),
        _ => throw new ArgumentOutOfRangeException(nameof(frame), frame?.TemplateLabel, $"Frame {index} of cut scene {id} cannot be played"),
    };

    private IEnumerator<Wait?> PlayImpact(int id, int index)
    {
        logic.Commands.RunCutSceneImpact(id, index);
        foreach (var result in logic.Logic.GetCutSceneResults())
        {
            if (result.Time > 0)
            {
                yield return Wait.Seconds(result.Time);
            }

            result.Execute();
        }
    }
}
