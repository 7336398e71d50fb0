using Engine.Loop;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>
/// Leads a puppet, or an object with clips, from one state to the next by its parameters. A state, the trigger that leads to it and its tag
/// share one name.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>The number by which a figure chooses among the clips in which it waits.</summary>
    public const string StateParameter = "state";

    private readonly Dictionary<string, float> _values = [];
    // In the order in which they were set.
    private readonly List<string> _triggers = [];
    private IClipPlayer? _player;
    private IReadOnlyDictionary<string, Clip>? _clips;
    private List<AnimatorState> _statesOfClips = [];
    private AnimatorState? _state;
    // A state that a trigger led to lasts for one round of its clip, also of a looping one.
    private bool _isPassing;
    private float _startTime;
    private bool _hasEnded;

    /// <summary>In the order in which they are tried. Left empty, every clip of the player is a state.</summary>
    public List<AnimatorState> States { get; set; } = [];

    /// <summary>Clips that play faster or slower on this figure, such as a run whose feet must keep pace with the ground: <c>speeds="run 1.12"</c>.</summary>
    public List<ClipSpeed> Speeds { get; set; } = [];

    /// <summary>Name of the state that plays; empty while the figure rests in the last pose of a state that has ended.</summary>
    public string Tag => _hasEnded ? "" : _state?.Name ?? "";

    /// <summary>The player's clips, in a fixed order.</summary>
    public IReadOnlyList<Clip> Clips => [.. Player?.Clips.Values ?? []];

    /// <summary>Switches that are on from the beginning.</summary>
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

    /// <summary>The trigger waits until a state takes it, or until it is reset.</summary>
    public void SetTrigger(string trigger)
    {
        if (!_triggers.Contains(trigger))
        {
            _triggers.Add(trigger);
        }
    }

    public void ResetTrigger(string trigger) => _triggers.Remove(trigger);

    public bool IsTriggerSet(string trigger) => _triggers.Contains(trigger);

    /// <summary>Cuts a triggered state short: the next update takes a waiting trigger, or goes back to resting.</summary>
    public void Interrupt() => _isPassing = false;

    /// <summary>Drops the waiting triggers and goes back to resting at the next update, even from a last pose that stays.</summary>
    public void Rewind()
    {
        _triggers.Clear();
        _isPassing = false;
        _hasEnded = false;
    }

    /// <summary>Goes to a state at once, whatever plays now.</summary>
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
            if (Speeds.Count > 0)
            {
                Player.Speed = Speeds.Find(speed => speed.Clip == clip.Name)?.Factor ?? 1;
            }

            Player.Play(clip);
            _startTime = Player.Time;
        }
        else
        {
            EngineLog.Error($"'{Object.Name}' has no clip '{state.ClipName}'");
        }
    }

    // The clips in which it waits come last: what is switched on, such as walking, goes before them.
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

/// <summary>Plays one clip: once when its trigger is set, or as long as it is the state in which the figure waits.</summary>
public sealed class AnimatorState
{
    /// <summary>Also that of its trigger and its tag.</summary>
    public string Name { get; set; } = "";

    /// <summary>What plays; left empty, the clip of the same name.</summary>
    public string Clip { get; set; } = "";

    /// <summary>Plays on and on while no trigger leads away.</summary>
    public bool IsResting { get; set; }

    /// <summary>The parameter that chooses this state for waiting; left empty, it waits here when no other state is chosen.</summary>
    public string While { get; set; } = "";

    /// <summary>The value of the parameter; 1 is also that of a switch that is on.</summary>
    public float Is { get; set; } = 1;

    /// <summary>The state that follows when the clip has ended; left empty, the figure waits again.</summary>
    public string Next { get; set; } = "";

    /// <summary>The last pose stays when the clip has ended, until a trigger leads away.</summary>
    public bool Stays { get; set; }

    internal string ClipName => Clip == "" ? Name : Clip;
}

/// <summary>The speed at which an <see cref="Animator"/> plays one clip.</summary>
public sealed class ClipSpeed
{
    public string Clip { get; set; } = "";

    public float Factor { get; set; } = 1;
}
