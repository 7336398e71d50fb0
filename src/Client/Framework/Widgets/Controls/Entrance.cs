using Client.Framework.App;
using Client.Models;
using Engine.Animation;
using Engine.Objects;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>
/// Activates its body some time after this object comes into sight. Siblings take turns, so the items of a list appear one after
/// the other. The body animates itself with a <c>ClipPlayer</c> that replays.
/// </summary>
public sealed class Entrance : Component, IInjecteble
{
    // A long list should not keep its end waiting.
    private const int MaxTurns = 10;

    private readonly SceneObject _body = null!;
    private readonly float _delaySeconds = 0;

    /// <summary>Added to the delay for each earlier sibling.</summary>
    private readonly float _stepSeconds = 0;
    private readonly string _sound = "";
    private ViewDataHandler? _handler;
    private float _waitedSeconds;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    /// <summary>Shows the body immediately, without its animation and sound.</summary>
    public void Skip()
    {
        _body.SetActive(true);
        _body.Get<ClipPlayer>()?.Finish();
    }

    /// <summary>Delays the current entrance by the given time.</summary>
    public void Postpone(float seconds) => _waitedSeconds -= seconds;

    protected override void OnEnabled()
    {
        _waitedSeconds = 0;
        _body.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_body.IsActive)
        {
            return;
        }

        _waitedSeconds += Object.Loop.Time.Delta;
        if (_waitedSeconds >= _delaySeconds + (_stepSeconds * Math.Min(Object.SiblingIndex, MaxTurns)))
        {
            _body.SetActive(true);
            if (_sound.Length > 0)
            {
                _handler?.PlaySound(_sound);
            }
        }
    }
}
