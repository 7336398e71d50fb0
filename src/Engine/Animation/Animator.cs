using Engine.Loop;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>
/// A state machine that animates a puppet, or an object with clips, from its parameters. A state, its trigger and its tag share one
/// name.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>The parameter that selects the idle clip.</summary>
    public const string StateParameter = "state";

    private readonly Dictionary<string, float> _values = [];
    // In the order in which they were set.
    private readonly List<string> _triggers = [];
    private IClipPlayer? _player;
    private IReadOnlyDictionary<string, Clip>? _clips;
    private List<AnimatorState> _statesOfClips = [];
    private AnimatorState? _state;
    // A triggered state lasts one pass of its clip, even if the clip loops.
    private bool _isPassing;
    private float _startTime;
    private bool _hasEnded;

    /// <summary>States in priority order. If empty, every clip of the player is a state.</summary>
    public List<AnimatorState> States { get; set; } = [];

    /// <summary>Clips that play faster or slower on this figure, such as a run whose feet must keep pace with the ground: <c>speeds="run 1.12"</c>.</summary>
    public List<ClipSpeed> Speeds { get; set; } = [];

    /// <summary>Multiplies the factors of <see cref="Speeds"/>, for a figure that moves faster or slower than usual.</summary>
    public float Pace
    {
        get;
        set
        {
            field = value;
            ApplySpeed();
        }
    } = 1;

    /// <summary>Name of the state that plays; empty while the figure rests in the last pose of a state that has ended.</summary>
    public string Tag => _hasEnded ? "" : _state?.Name ?? "";

    /// <summary>The player's clips, in a fixed order.</summary>
    public IReadOnlyList<Clip> Clips => [.. Player?.Clips.Values ?? []];

    /// <summary>Boolean parameters that are initially true.</summary>
    public IReadOnlyList<string> On
    {
        init
        {
            foreach (var parameter in value)
            {
                SetBool(parameter, true);
            }
        }
    }

    private List<AnimatorState> Known
    {
        get
        {
            if (States.Count > 0 || Player == null)
            {
                return States;
            }

            // A figure may get another puppet, and with it other clips.
            if (_clips != Player.Clips || _statesOfClips.Count == 0)
            {
                (_clips, _statesOfClips) = (Player.Clips, [.. StatesOf(Player)]);
            }

            return _statesOfClips;
        }
    }

    // Looked up late: an inactive part may get its puppet after it was made.
    private IClipPlayer? Player => _player ??= Object.GetInChildren<IClipPlayer>(includeInactive: true);

    public void SetFloat(string parameter, float value) => _values[parameter] = value;

    public float GetFloat(string parameter) => _values.GetValueOrDefault(parameter);

    public void SetBool(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    public bool GetBool(string parameter) => GetFloat(parameter) != 0;

    /// <summary>The trigger stays pending until a state consumes it or it is reset.</summary>
    public void SetTrigger(string trigger)
    {
        if (!_triggers.Contains(trigger))
        {
            _triggers.Add(trigger);
        }
    }

    public void ResetTrigger(string trigger) => _triggers.Remove(trigger);

    public bool IsTriggerSet(string trigger) => _triggers.Contains(trigger);

    /// <summary>Interrupts a triggered state: the next update consumes a pending trigger or returns to idle.</summary>
    public void Interrupt() => _isPassing = false;

    /// <summary>Clears the pending triggers and returns to idle on the next update, even from a held last pose.</summary>
    public void Rewind()
    {
        _triggers.Clear();
        _isPassing = false;
        _hasEnded = false;
    }

    /// <summary>Switches to a state immediately, whatever is playing.</summary>
    public void Play(string state)
    {
        if (Find(state) is { } found)
        {
            Enter(found, isPassing: !found.IsResting);
        }
        else
        {
            EngineLog.Error($"The animator of '{Object.Name}' has no state '{state}'");
        }
    }

    protected internal override void OnUpdate()
    {
        if (Player == null)
        {
            return;
        }

        if (_isPassing)
        {
            if (Player.Time - _startTime < Player.Clip?.Seconds)
            {
                return;
            }

            if (Find(_state!.Next) is { } next)
            {
                Enter(next, isPassing: !next.IsResting);
                return;
            }

            (_isPassing, _hasEnded) = (false, _state.Stays);
        }

        if (TakeTrigger() is { } triggered)
        {
            Enter(triggered, isPassing: true);
        }
        else if (!_hasEnded && Rest() is { } rest && rest != _state)
        {
            Enter(rest, isPassing: false);
        }
    }

    private AnimatorState? Find(string name) => name == "" ? null : Known.Find(state => state.Name == name);

    private AnimatorState? TakeTrigger()
    {
        foreach (var trigger in _triggers)
        {
            if (Find(trigger) is { } state)
            {
                _triggers.Remove(trigger);
                return state;
            }
        }

        return null;
    }

    private AnimatorState? Rest()
    {
        AnimatorState? otherwise = null;
        foreach (var state in Known)
        {
            if (state.IsResting && state.While == "")
            {
                otherwise ??= state;
            }
            else if (state.IsResting && GetFloat(state.While) == state.Is)
            {
                return state;
            }
        }

        return otherwise;
    }

    private void Enter(AnimatorState state, bool isPassing)
    {
        (_state, _isPassing, _hasEnded) = (state, isPassing, false);
        if (Player?.Clips.GetValueOrDefault(state.ClipName) is { } clip)
        {
            ApplySpeed();
            Player.Play(clip);
            _startTime = Player.Time;
        }
        else
        {
            EngineLog.Error($"'{Object.Name}' has no clip '{state.ClipName}'");
        }
    }

    private void ApplySpeed()
    {
        if (Speeds.Count > 0 && _state is { ClipName: var clip })
        {
            Player?.Speed = (Speeds.Find(speed => speed.Clip == clip)?.Factor * Pace) ?? 1;
        }
    }

    // Idle clips come last, so states with a boolean parameter, such as walking, take priority.
    private static IEnumerable<AnimatorState> StatesOf(IClipPlayer player)
    {
        foreach (var clip in player.Clips.Values.Where(clip => !player.Rests.Contains(clip.Name)))
        {
            yield return new AnimatorState { Name = clip.Name, Next = clip.Next, Stays = clip.Stays, IsResting = clip.IsLooping, While = clip.IsLooping ? clip.Name : "" };
        }

        for (var number = 1; number < player.Rests.Count; number++)
        {
            yield return new AnimatorState { Name = player.Rests[number], IsResting = true, While = StateParameter, Is = number };
        }

        if (player.Rests.Count > 0)
        {
            yield return new AnimatorState { Name = player.Rests[0], IsResting = true };
        }
    }
}

/// <summary>Plays one clip: once when its trigger is set, or continuously while it is the idle state.</summary>
public sealed class AnimatorState
{
    /// <summary>Also the name of its trigger and its tag.</summary>
    public string Name { get; set; } = "";

    /// <summary>The clip to play; defaults to the clip with the state's name.</summary>
    public string Clip { get; set; } = "";

    /// <summary>Whether this is an idle state, which plays until a trigger fires.</summary>
    public bool IsResting { get; set; }

    /// <summary>The parameter that selects this idle state; if empty, this is the fallback idle state.</summary>
    public string While { get; set; } = "";

    /// <summary>The required parameter value; a true boolean counts as 1.</summary>
    public float Is { get; set; } = 1;

    /// <summary>The state that follows when the clip ends; if empty, the figure returns to idle.</summary>
    public string Next { get; set; } = "";

    /// <summary>Holds the last pose after the clip ends, until a trigger fires.</summary>
    public bool Stays { get; set; }

    internal string ClipName => Clip == "" ? Name : Clip;
}

/// <summary>The speed at which an <see cref="Animator"/> plays one clip.</summary>
public sealed class ClipSpeed
{
    public string Clip { get; set; } = "";

    public float Factor { get; set; } = 1;
}
