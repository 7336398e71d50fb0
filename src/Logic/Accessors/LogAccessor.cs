/*
 * Routes each log entry to one of three ends: dropped while the state blocks logging, buffered in
 * memory during emulation, or stored in the state's log. GetAndClearLogs drains only the buffer,
 * and ClearLog empties only the stored log.
 */
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the player's action log. They write to it through <see cref="LogicLog"/>.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class LogAccessor
{
    private List<LogData> _clientLogs = [];

    public LogicData Data { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    public ILogState State { get; set; } = null!;

    public ILogStatic Static { get; set; } = null!;

    /// <summary>The sandbox only buffers the entry.</summary>
    public void AddLog(LogData entry)
    {
        if (State.IsBlock)
        {
            return;
        }

        if (Data.IsEmulate)
        {
            _clientLogs.Add(entry);
            return;
        }

        // The clear request is carried out once, by the next stored entry; blocked or emulated
        // entries return earlier and leave it pending.
        if (LogicLog.IsClear)
        {
            LogicLog.IsClear = false;
            State.Log.Clear();
        }

        // The count serves as the next key: after keys 0 and 1 comes 2. Removing a single entry
        // would make a later one overwrite an existing key.
        State.Log[State.Log.Count] = entry;
    }

    public List<LogData> GetAndClearLogs()
    {
        // Swapping in a new list hands the old one to the caller, so later entries do not appear
        // in it.
        var logs = _clientLogs;
        _clientLogs = [];
        return logs;
    }

    public void ClearLog() => State.Log.Clear();
}
