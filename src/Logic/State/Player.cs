using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.State;

[StateData(typeof(PlayerAccessor))]
public interface IPlayerState
{
    [SerializableId("level")] int Level { get; set; }
    [SerializableId("exp")] int Exp { get; set; }

    /// <summary>UTC seconds as a string of digits, like the next two fields.</summary>
    [SerializableId("reg_time")] string? RegisterTime { get; set; }
    [SerializableId("login_time")] string? LastLoginTime { get; set; }
    [SerializableId("sync_time")] string? SyncTime { get; set; }
}

[StateData(typeof(SettingsAccessor))]
public interface ISettingsState
{
    [SerializableId("music_off")] bool MusicOff { get; set; }
    [SerializableId("sound_off")] bool SoundOff { get; set; }

    /// <summary>These three share their keys with string fields of <see cref="IPlayerState"/>; stored states have both.</summary>
    [SerializableId("reg_time")] long RegTime { get; }
    [SerializableId("login_time")] long LoginTime { get; }
    [SerializableId("sync_time")] long SyncTime { get; }
    [SerializableId("locale")] string? Locale { get; set; }
    [SerializableId("server_type")] ServerType Server { get; set; }

    /// <summary>The version of the game that last brought this state up to date.</summary>
    [SerializableId("current_version")] string? CurrentVersion { get; set; }
    [SerializableId("build_id")] int Build { get; set; }

    /// <summary>The seed of the next random draw.</summary>
    [SerializableId("random_state")] int RandomState { get; set; }
    [SerializableId("push_status")] bool PushStatus { get; set; }
}

/// <summary>The player's counters and currencies.</summary>
[StateData(typeof(ScorersAccessor))]
public interface IScorersState
{
    [SerializableId("global_scorers")] ILogicDictionary<int, long> Values { get; }

    /// <summary>Reset for each battle.</summary>
    [SerializableId("battle_scorers")] ILogicDictionary<int, long> BattleValues { get; }

    /// <summary>Cleared when the outermost impact finishes.</summary>
    [SerializableId("impact_scorers"), SavedChanges] ILogicDictionary<int, long> ImpactValues { get; }
}

/// <summary>The log of the player's actions.</summary>
[StateData(typeof(LogAccessor))]
public interface ILogState
{
    /// <summary>Numbered from 0 without a gap.</summary>
    [SerializableId("log")] ILogicDictionary<int, LogData> Log { get; }

    /// <summary>While set, no entries are added.</summary>
    [SerializableId("block")] bool IsBlock { get; set; }
}

[StateData(typeof(CutSceneAccessor))]
public interface ICutSceneState
{
    ILogicDictionary<int, bool> CompletedCutScene { get; }
}

[StateData(typeof(TaskAccessor))]
public interface ITaskState
{
    [SerializableId("achievements")] ILogicDictionary<int, ITaskData> Tasks { get; }
}

[StateRecord]
public interface ITaskData
{
    [SerializableId("refresh_number")] int RefreshNumber { get; set; }

    /// <summary>In UTC seconds.</summary>
    [SerializableId("refresh_time")] long FinishTime { get; set; }
    [SerializableId("complete")] bool Complete { get; set; }
}
