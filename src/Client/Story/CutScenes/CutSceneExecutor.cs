/*
 * Drives one dialog frame: it shows the window, sends the events in key order and waits after each
 * until the window's model reports back. Play and the callback OnAction meet in _isWaiting, while
 * Skip and Retry also set the flags that end the loop. Those flags are not cleared here, so each
 * playing needs a new executor. The caller reads IsSkip and Reset once Play has ended.
 */
using Client.Explorer;
using Client.Framework.Windows;
using Client.Services;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Story;

/// <summary>Plays a talk: opens its window and hands it the events one at a time.</summary>
public sealed class CutSceneExecutor(IGuiService gui, IAudioService audio, ExplorerFacade facade) : ICutSceneExecutor<ICutSceneDialog>
{
    /// <summary>
    /// True from just before an event is sent until OnAction receives any action.
    /// </summary>
    private bool _isWaiting;

    public CutSceneType Type => CutSceneType.Dialog;

    /// <summary>The player asked to see the cut scene again from its start.</summary>
    public bool Reset { get; private set; }

    public bool IsSkip { get; private set; }

    public IEnumerator<Wait?> Play(ICutSceneDialog frame)
    {
        var window = gui.GetData<CutSceneModel>();
        facade.Controller.SetActivationState(ActivationState.ShowCutScene);
        // Set before the window is shown, so that an action during the opening is not lost.
        window.Model.SetCallback(OnAction);
        window.Model.SetBack(frame.IconBackId);
        yield return Wait.For(window.ShowAsync());
        // The flags are tested before each event. Keys 3, 1, 2 are played as 1, 2, 3, and a skip
        // during 1 means that 2 and 3 are not sent.
        foreach (var (_, entry) in frame.Events.OrderBy(entry => entry.Key).TakeWhile(_ => !IsSkip && !Reset))
        {
            // Set before the call, because the model may report the end of the step during it.
            _isWaiting = true;
            Send(window.Model, entry.Event);
            while (_isWaiting)
            {
                yield return Wait.NextFrame;
            }
        }

        yield return Wait.For(window.HideAcync());
        facade.Controller.SetActivationState(ActivationState.HideCutScene);
    }

    /// <summary>
    /// Uses OnAction so that a running wait ends as well. If called before Play, no event is sent,
    /// though the window still opens and closes.
    /// </summary>
    public void Skip() => OnAction(DialogAction.Skip);

    private void OnAction(DialogAction action)
    {
        // The flags only accumulate, so an ordinary action after a skip does not undo it.
        IsSkip |= action == DialogAction.Skip;
        Reset |= action == DialogAction.Retry;
        _isWaiting = false;
    }

    private void Send(CutSceneModel model, ICutSceneEvent? next)
    {
        // The label and the interface must both match. A null event, or a label on an object of
        // another kind, falls to the default case and throws.
        switch (next?.TemplateLabel)
        {
            case CutSceneEventType.TextDialog when next is ITextDialogEvent text:
                if (!string.IsNullOrEmpty(text.SoundId))
                {
                    audio.Play(text.SoundId);
                }

                model.SetText(text.SlotId, text.Phrase, text.Speed);
                break;
            case CutSceneEventType.ChangePortrait when next is IChangePortraitEvent enter:
                model.SetIcon(enter.SlotId, enter.IconId, enter.EnableSlot, enter.Priority, enter.Speaker, enter.Direction);
                break;
            case CutSceneEventType.RemovePortrait when next is IRemovePortraitEvent leave:
                model.RemoveIcon(leave.SlotId, leave.DisableSlot);
                break;
            case CutSceneEventType.MovePortrait when next is IMovePortraitEvent move:
                model.MoveIcon(move.SlotTo, move.SlotFrom, move.Time);
                break;
            case CutSceneEventType.PauseDialog when next is IPauseEvent pause:
                model.Pause(pause.NeededTap, pause.Timeout);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(next), next?.TemplateLabel, "Unknown dialog event");
        }
    }
}
