/*
 * Plays a talk on a row of slots, driven by the model. Each change of the model's State starts the
 * Play routine, which runs the animation for that step and then calls Next on the model, so the
 * steps chain themselves. SetText is the exception: its routine ends without Next, and the
 * player's click goes on through Skip. The step routines share _speaker, the slot that is
 * speaking, with Skip and UpdatePriority. OnIniting resets what an earlier talk left behind before
 * it subscribes, and OnDisposing stops the step that is still running.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Models;
using Client.Services;
using Client.Startup;
using Engine.Canvas;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>The view of a talk. It plays one step at a time and reports its end; a phrase waits for the player's click.</summary>
public sealed class CutSceneScreen : BaseWindow<CutSceneModel>
{
    /// <summary>The slots 1 to 5, from left to right.</summary>
    private readonly CutSceneSlot[] _slots = [];
    private readonly Button _retry = null!;
    private readonly Button _skip = null!;
    private readonly Image _back = null!;

    /// <summary>Seconds per unit of distance for portraits that enter or leave.</summary>
    private readonly float _timeFactor = 0.001f;

    private Notices? _notices;
    private CutSceneModel _model = null!;
    private CutSceneSlot? _speaker;
    private Routine? _step;
    /// <summary>
    /// Real time at which the last phrase appeared. Skip ignores a press that began earlier: with a
    /// phrase shown at 12.0, a press at 11.8 does nothing and one at 12.3 counts.
    /// </summary>
    private double _phraseSeconds;

    public enum State
    {
        ChangePortrait = 0,
        ChangePosition = 1,
        SetText = 2,
        RemovePortrait = 3,
        Pause = 4,
    }

    [Inject]
    public void Init(GamePlatform platform) => _notices = platform.Notices;

    /// <summary>A click anywhere: completes a phrase that is being typed, or else goes on.</summary>
    public void Skip()
    {
        // The player may have pressed to walk, or to end the last phrase.
        if (Object.Loop.Input.PressSeconds < _phraseSeconds)
        {
            return;
        }

        if (_speaker is { Text.IsTyping: true })
        {
            _speaker.Text.Clear();
        }
        else if (_step is { IsRunning: false })
        {
            // Reached only when the step's routine has ended. A click during an animation does
            // nothing, because calling Next there would start a second step beside the first.
            _model.Next();
        }
    }

    protected override void OnCreated()
    {
        _retry.Click.Add(() => _model.Retry());
        _skip.Click.Add(() => _model.Skip());
    }

    protected override void OnIniting(CutSceneModel model)
    {
        // Held back until OnDisposing releases it, so the two methods must stay paired.
        _notices!.IsHeldBack = true;
        _model = model;
        _speaker = null;
        _step = null;
        Array.ForEach(_slots, slot => slot.Clear());
        Disposable.Add(model.Back.Subscribe(ShowBack));
        Disposable.Add(model.State.SubscribeToChanges(step => _step = Object.Loop.Start(Play(step), Object)));
    }

    // A step that was skipped must not report its end to the next talk.
    protected override void OnDisposing()
    {
        _step?.Stop();
        // Also runs for a view that was never used and so has no services.
        _notices?.IsHeldBack = false;
    }

    private void ShowBack(string? id)
    {
        _back.Object.SetActive(!string.IsNullOrEmpty(id));
        if (!string.IsNullOrEmpty(id))
        {
            ItemViewUtility.SetValue(_back, id, ResourceType.Default);
        }
    }

    private IEnumerator<Wait?> Play(State step)
    {
        // Slot numbers start at 1 and the array at 0, so slot 3 is index 2. Slot 0 gives index -1,
        // which yields null, and the step is passed over instead of stalling the talk.
        if (_slots.ElementAtOrDefault(_model.CurrentSlot - 1) is not { } slot)
        {
            _model.Next();
            yield break;
        }

        // No subtraction here: the model's list leaves index 0 unused, unlike _slots.
        var data = _model.Slots[_model.CurrentSlot];
        yield return step switch
        {
            State.ChangePortrait => Wait.For(Enter(slot, data.Image!)),
            State.ChangePosition => Wait.For(Move(_slots[_model.PrevSlot - 1], slot, data)),
            State.SetText => Wait.For(Say(slot, data.Text)),
            State.RemovePortrait => Wait.For(Leave(slot, data.Image!)),
            State.Pause => Wait.Seconds(_model.PauseSeconds),
            _ => throw new ArgumentOutOfRangeException(nameof(step), step, null),
        };
        // A phrase stays until the player clicks; the other steps go on by themselves.
        if (step != State.SetText)
        {
            _model.Next();
        }
    }

    /// <summary>
    /// The effect names the side the portrait comes from, so EnableMoveRight starts at the right
    /// edge and walks left to 0. For a slot at X = -500 that edge is 1500 + 500 = 2000 units away,
    /// which takes 2 seconds at 0.001 seconds per unit.
    /// </summary>
    private IEnumerator<Wait?> Enter(CutSceneSlot slot, SlotIcon portrait)
    {
        slot.Show(portrait);
        UpdatePriority();
        if (portrait.Effect is nameof(EnableSlotEffect.EnableMoveRight) or nameof(EnableSlotEffect.EnableMoveLeft))
        {
            // The last phrase has been read; its bubble would distract from the newcomer.
            StopSpeaking();
            var edge = portrait.Effect == nameof(EnableSlotEffect.EnableMoveRight) ? slot.Right : slot.Left;
            yield return Wait.For(slot.Walk(edge, 0, _timeFactor * MathF.Abs(edge)));
        }
        else if (portrait.Effect != nameof(EnableSlotEffect.EnableIdle))
        {
            // The portrait is already visible by now, so an unknown effect is only logged and the
            // talk continues.
            ErrorUtility.Error($"{portrait.IconId}:{portrait.Effect}", LogSystemType.Default);
        }
    }

    /// <summary>
    /// Effects other than the two walks remove the portrait at once. Clear comes after the walk,
    /// because it hides the slot.
    /// </summary>
    private IEnumerator<Wait?> Leave(CutSceneSlot slot, SlotIcon portrait)
    {
        if (_speaker == slot)
        {
            StopSpeaking();
        }

        if (portrait.Effect is nameof(DisableSlotEffect.DisableMoveRight) or nameof(DisableSlotEffect.DisableMoveLeft))
        {
            var edge = portrait.Effect == nameof(DisableSlotEffect.DisableMoveRight) ? slot.Right : slot.Left;
            yield return Wait.For(slot.Walk(0, edge, _timeFactor * MathF.Abs(edge)));
        }

        slot.Clear();
    }

    private IEnumerator<Wait?> Move(CutSceneSlot source, CutSceneSlot target, ISlot data)
    {
        // Must be read before StopSpeaking, which sets _speaker to null.
        var wasSpeaking = _speaker == source;
        if (wasSpeaking || _speaker == target)
        {
            StopSpeaking();
        }

        source.Clear();
        target.Show(data.Image!);
        UpdatePriority();
        // The target slot already shows the portrait, so it starts at the source's place. From X =
        // -600 to a slot at 200 the offset runs from -800 to 0.
        yield return Wait.For(target.Walk(source.X - target.X, 0, _model.MoveTime));
        if (wasSpeaking)
        {
            // The phrase moves along with its speaker. Speed 0 shows it whole instead of typing it
            // a second time.
            yield return Wait.For(Say(target, new SlotText(data.Text?.Text, Speed: 0)));
        }
    }

    private IEnumerator<Wait?> Say(CutSceneSlot slot, SlotText? phrase)
    {
        slot.Object.SetActive(true);
        slot.Text.SetText(phrase?.Speed ?? 0, phrase?.Text);
        _phraseSeconds = Object.Loop.Time.RealSeconds;
        // The same speaker goes on talking and is already enlarged, so there is no transition to
        // wait for.
        if (_speaker == slot)
        {
            yield break;
        }

        StopSpeaking();
        _speaker = slot;
        UpdatePriority();
        // The step lasts until the slot has grown. Until then a click can complete the text but
        // not go on.
        yield return GuiProgressData.WaitForCallback(done => slot.SetSpeaking(true, done));
    }

    private void StopSpeaking()
    {
        _speaker?.SetSpeaking(false);
        _speaker = null;
    }

    /// <summary>
    /// Each call moves a slot behind all its siblings in the list, so the last one called ends up
    /// last. With priority 2, 4 and slot 1 speaking, the final order is 2, 4, 1.
    /// </summary>
    private void UpdatePriority()
    {
        foreach (var id in _model.Priority)
        {
            _slots.ElementAtOrDefault(id - 1)?.Object.SetAsLastSibling();
        }

        _speaker?.Object.SetAsLastSibling();
    }
}
