using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using RiziVuder.Data;

namespace Client.Scenes;

/// <summary>
/// Chooses among the drawn states of an interactive object: as it is found, as it is left, and what remains when it is gone. It sits
/// on the object's parent, which stays active.
/// </summary>
public sealed class ThingLook : Component
{
    private const float PassingSeconds = 1.2f;
    private const string NewsPart = "sign";
    private const string IdleClip = "idle";

    /// <summary>A puppet that has this clip plays it from its use on.</summary>
    private const string UsedClip = "used";

    /// <summary>From how it is found to how it is left; one between is shown for a moment. Empty for a puppet.</summary>
    private readonly List<Picture> _states = [];

    private readonly SceneObject _figure = null!;
    private readonly SpriteRenderer? _remains = null;
    private readonly ParticleSystem? _sparks = null;
    private readonly AudioSource? _sound = null;
    private readonly UseResult _afterUse = UseResult.Spent;
    private InteractiveType _type;
    private bool _isSpent;
    private Routine? _change;

    /// <summary>How an object looks after an activation that leaves it usable.</summary>
    public enum UseResult
    {
        Spent,

        /// <summary>A way stays open.</summary>
        Same,

        /// <summary>A lever changes between its states.</summary>
        Toggled,
    }

    public void Show(InteractiveType type, bool isHiddenForBattle)
    {
        var isGone = type is InteractiveType.None or InteractiveType.NoVisibleNoActivate;
        _remains?.Object.SetActive(isGone && !isHiddenForBattle);
        var isVisible = !isGone && type != InteractiveType.NoVisibleActivate;
        Object.Get<FigureFade>()!.Show(isVisible, immediately: isHiddenForBattle);
        if (isVisible && type != _type)
        {
            SetSpent(type != InteractiveType.VisibleActivate, isAnimated: _type == InteractiveType.VisibleActivate);
        }

        _type = type;
    }

    /// <param name="isSpent">False if the object only answered and is as new as before.</param>
    public void PlayUse(bool isSpent)
    {
        _sound?.Play();
        _sparks?.Play();
        if (isSpent && _type == InteractiveType.VisibleActivate && _afterUse != UseResult.Same)
        {
            SetSpent(_afterUse == UseResult.Spent || !_isSpent, isAnimated: true);
        }
    }

    private void SetSpent(bool isSpent, bool isAnimated)
    {
        if (isSpent == _isSpent)
        {
            return;
        }

        _isSpent = isSpent;
        _change?.Stop();
        if (_figure.GetInChildren<PuppetRenderer>(includeInactive: true) is { } puppet)
        {
            puppet.ShowPart(NewsPart, !isSpent);
            puppet.Play(isSpent && puppet.Clips.ContainsKey(UsedClip) ? UsedClip : IdleClip);
        }

        if (_states.Count > 0)
        {
            _change = Object.Loop.Start(ShowStates(isSpent ? _states[(isAnimated && _states.Count > 1 ? 1 : ^1)..] : _states[..1]), Object);
        }
    }

    private IEnumerator<Wait?> ShowStates(List<Picture> states)
    {
        var sprite = _figure.GetInChildren<SpriteRenderer>(includeInactive: true)!;
        foreach (var state in states)
        {
            sprite.Picture = state;
            yield return Wait.Seconds(PassingSeconds);
        }
    }
}
