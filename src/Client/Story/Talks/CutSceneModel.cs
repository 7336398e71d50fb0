using Base;
using Client.Framework.App;
using Client.Framework.Windows;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>The state of a talk. Each operation stores one event and publishes the step that the view must play.</summary>
public sealed class CutSceneModel : BaseWindowModel<CutSceneModel>, ICutSceneModel
{
    private const int SlotCount = 6;

    private readonly ObservableValue<string?> _back = new(null);
    private readonly ObservableValue<CutSceneScreen.State> _state = new(CutSceneScreen.State.ChangePortrait);
    private readonly Dictionary<int, int> _priority = [];
    private Slot[] _slots = [];
    private Action<DialogAction>? _callback;

    public IObservableValue<string?> Back => _back;

    /// <summary>Notifies at every step, also at one of the same kind as the last.</summary>
    public IObservableValue<CutSceneScreen.State> State => _state;

    public IReadOnlyList<ISlot> Slots => _slots;

    /// <summary>The slots that hold a portrait, from back to front.</summary>
    public IEnumerable<int> Priority => _priority.OrderBy(entry => entry.Value).Select(entry => entry.Key);

    public int CurrentSlot { get; private set; }

    /// <summary>The source slot of the last move.</summary>
    public int PrevSlot { get; private set; }

    /// <summary>In seconds.</summary>
    public float MoveTime { get; private set; }

    public float PauseSeconds { get; private set; }

    [Inject]
    public void Init()
    {
        _slots = [.. Enumerable.Range(0, SlotCount).Select(_ => new Slot())];
        _priority.Clear();
        CurrentSlot = 0;
    }

    public void SetCallback(Action<DialogAction> callback) => _callback = callback;

    public void Next() => _callback?.Invoke(DialogAction.Next);

    public void Skip() => _callback?.Invoke(DialogAction.Skip);

    public void Retry() => _callback?.Invoke(DialogAction.Retry);

    public void SetBack(string? id) => _back.Value = id;

    public void SetIcon(int slotId, string? iconId, EnableSlotEffect effect, int priority, string? speaker, SlotDirection direction)
    {
        var details = $"slotId = {slotId} iconId = {iconId} speaker = {speaker}";
        if (!CheckSlot(slotId, details))
        {
            return;
        }

        if (effect == EnableSlotEffect.None)
        {
            ErrorUtility.Error("Не назначен эффект показа портрета " + details, LogSystemType.Default);
            effect = EnableSlotEffect.EnableIdle;
        }

        _slots[slotId].Image = new SlotIcon(iconId, Enable: true, effect.ToString(), speaker, direction);
        _priority[slotId] = priority;
        Publish(CutSceneScreen.State.ChangePortrait, slotId);
    }

    public void SetText(int slotId, string? text, float speed)
    {
        if (CheckSlot(slotId, $"slotId = {slotId} text = {text}"))
        {
            _slots[slotId].Text = new SlotText(text, speed);
            Publish(CutSceneScreen.State.SetText, slotId);
        }
    }

    public void RemoveIcon(int slotId, DisableSlotEffect effect)
    {
        if (CheckSlot(slotId, $"slotId = {slotId} "))
        {
            effect = effect == DisableSlotEffect.None ? DisableSlotEffect.DisableIdle : effect;
            _slots[slotId].Image = new SlotIcon(null, Enable: false, effect.ToString());
            _priority.Remove(slotId);
            Publish(CutSceneScreen.State.RemovePortrait, slotId);
        }
    }

    /// <summary>Moves a portrait with its text and priority. Nothing moves from a slot without a portrait.</summary>
    public void MoveIcon(int slotTo, int slotFrom, float time)
    {
        if (!CheckSlot(slotTo, $"slotId = {slotTo} "))
        {
            return;
        }

        if (slotTo == slotFrom || !_priority.Remove(slotFrom, out var priority))
        {
            Next();
            return;
        }

        MoveTime = time;
        PrevSlot = slotFrom;
        _priority[slotTo] = priority;
        _slots[slotTo] = _slots[slotFrom];
        _slots[slotFrom] = new Slot();
        Publish(CutSceneScreen.State.ChangePosition, slotTo);
    }

    /// <param name="neededTap">Not used: a pause always ends by itself.</param>
    public void Pause(int neededTap, float timeout)
    {
        PauseSeconds = timeout;
        Publish(CutSceneScreen.State.Pause, CurrentSlot);
    }

    /// <summary>Makes the slot the subject of the next step. <see cref="Priority"/> is computed on demand.</summary>
    public void UpdatePriority(int slotId) => CurrentSlot = slotId;

    public override void Dispose()
    {
        base.Dispose();
        _callback = null;
    }

    /// <summary>Logs a slot that does not exist and goes on with the next event.</summary>
    private bool CheckSlot(int slotId, string details)
    {
        if (slotId is >= 1 and < SlotCount)
        {
            return true;
        }

        ErrorUtility.Error("No available slot " + details, LogSystemType.Default);
        Next();
        return false;
    }

    private void Publish(CutSceneScreen.State step, int slotId)
    {
        UpdatePriority(slotId);
        _state.Publish(step);
    }

    public sealed class Slot : ISlot
    {
        public SlotIcon? Image { get; internal set; }

        public SlotText? Text { get; internal set; }
    }
}
