using System.Numerics;
using Client.Framework.Widgets;
using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Services;

/// <summary>
/// Shows the notices one after the other, over everything. Each stays for a while after the player has moved the pointer, so that it is
/// not missed during the start. A click puts it away at once, any other press once there was time to read it.
/// </summary>
public sealed class NoticeView : Component
{
    private readonly TextLabel _text = null!;
    private readonly ClipPlayer _slip = null!;

    /// <summary>Seconds that each notice stays once the player is there.</summary>
    private readonly float _showTime = 10;

    /// <summary>Seconds after which any press puts the notice away, as it may cover what the player wants.</summary>
    private readonly float _readTime = 4;

    private Notices _notices = null!;
    private ITexts _texts = null!;
    private float _secondsLeft;
    private Vector2 _pointer;

    public void Init(Notices notices, ITexts texts)
    {
        _notices = notices;
        _texts = texts;

        // A reload may have cut off the talk that held them back.
        _notices.IsHeldBack = false;
    }

    /// <summary>Puts the notice away.</summary>
    public void Close()
    {
        // A second press in the same frame must not put away the next notice.
        if (!_slip.Object.IsActive)
        {
            return;
        }

        _notices.Remove();
        _slip.Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_notices.IsHeldBack)
        {
            _slip.Object.SetActive(false);
            return;
        }

        if (!_slip.Object.IsActive)
        {
            ShowNext();
            return;
        }

        var input = Object.Loop.Input;
        if (_secondsLeft < _showTime || input.Position != _pointer || input.WasAnythingPressed)
        {
            _secondsLeft -= Object.Loop.Time.RealDelta;
        }

        if (_secondsLeft <= 0 || (input.WasAnythingPressed && _showTime - _secondsLeft >= _readTime))
        {
            Close();
        }
    }

    private void ShowNext()
    {
        if (!_notices.TryPeek(out var notice))
        {
            return;
        }

        // A number stays on one line with its unit.
        var age = DurationText.Format(notice.Age.TotalSeconds, _texts.Find)?.Replace(' ', '\u00A0');
        _text.Text = string.Format(_texts.Find(notice.Label) ?? notice.Label, age);
        _secondsLeft = _showTime;
        _pointer = Object.Loop.Input.Position;
        _slip.Object.SetActive(true);
    }
}
