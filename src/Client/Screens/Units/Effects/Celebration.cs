using Client.Framework.Widgets;
using Engine.Animation;
using Engine.Canvas;
using Engine.Loop;
using Engine.Templates;

namespace Client.Screens.Units;

/// <summary>The clips and the sound of an upgrade. A purchase of several levels calls it once per level but plays it once.</summary>
public sealed class Celebration : BaseElement
{
    private const float LockSeconds = 0.6f;

    private readonly List<Motion> _plays = [];
    private readonly string _sound = "";

    /// <summary>Takes no input for a moment, so that a double click does not buy the next step too.</summary>
    private readonly CanvasGroup? _locks = null;

    /// <summary>Plays by itself this long after it comes into view; never if negative.</summary>
    private readonly float _afterSeconds = -1;

    private Routine? _running;

    /// <summary>Raised together with the clips, for a figure that joins in.</summary>
    public TemplateEvent Started { get; } = new();

    public void Play()
    {
        if (IsLive && _running is not { IsRunning: true })
        {
            _running = Object.Loop.Start(Run(0), Object);
        }
    }

    protected override void OnEnabled()
    {
        if (_afterSeconds >= 0)
        {
            _running = Object.Loop.Start(Run(_afterSeconds), Object);
        }
    }

    protected override void OnDisabled()
    {
        _running?.Stop();
        _locks?.Interactable = true;
        foreach (var player in _plays.Select(motion => motion.Player).Where(player => player is { IsPlaying: true, IsDestroyed: false }))
        {
            player.Time = player.Clip!.Seconds;
            player.Sample();
            player.Stop();
        }
    }

    private IEnumerator<Wait?> Run(float delaySeconds)
    {
        _locks?.Interactable = false;
        _plays.ForEach(motion => motion.Player.Play(motion.Clip));
        if (delaySeconds > 0)
        {
            yield return Wait.RealSeconds(delaySeconds);
        }

        Started.Invoke();
        if (_sound != "")
        {
            Handler.PlaySound(_sound);
        }

        yield return _locks == null ? Wait.NextFrame : Wait.RealSeconds(LockSeconds);
        _locks?.Interactable = true;
    }

    /// <summary>The short form is <c>plays="#seal stamp, #confetti burst"</c>.</summary>
    public sealed class Motion
    {
        public ClipPlayer Player { get; init; } = null!;

        public string Clip { get; init; } = "";
    }
}
