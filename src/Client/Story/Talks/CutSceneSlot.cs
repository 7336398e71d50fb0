using System.Numerics;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Animation;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>One place of a talk: a portrait with its name and speech bubble. A portrait with a puppet is animated.</summary>
public sealed class CutSceneSlot : Component
{
    /// <summary>From the middle of the stage to a point outside the widest screen.</summary>
    private const float OffScreenX = 1500;
    private const float SecondsBetweenTicks = 0.09f;

    private readonly StateTransitionContainer _animation = null!;
    private readonly RectTransform _icon = null!;
    private readonly PuppetImage _figure = null!;
    private readonly Image _picture = null!;
    private readonly LogicTextComponent _title = null!;

    /// <summary>Shown when the phrase is complete.</summary>
    private readonly SceneObject _more = null!;
    private readonly LogicAudioComponent _typingSound = null!;
    private double _nextTickSeconds;
    private bool _isWalking;

    public UpdateTextComponent Text { get; init; } = null!;

    /// <summary>From the middle of the stage.</summary>
    public float X => ((RectTransform)Transform).AnchoredPosition.X;

    /// <summary>The off-screen point on the left, from this slot.</summary>
    public float Left => -OffScreenX - X;

    public float Right => OffScreenX - X;

    public void Clear()
    {
        _isWalking = false;
        _animation.SetState("NormalSize", null, force: true);
        Text.SetText(0, "");
        ShowArt(null);
        _title.Object.SetActive(false);
        Object.SetActive(false);
    }

    public void Show(SlotIcon portrait)
    {
        ShowArt(portrait.IconId);
        _figure.IsFlipped = _picture.IsFlipped = portrait.Direction == SlotDirection.Left;
        _icon.AnchoredPosition = default;
        _title.SetArgs(portrait.Speaker);
        _title.Object.SetActive(!string.IsNullOrEmpty(portrait.Speaker));
        Object.SetActive(true);
    }

    public void SetSpeaking(bool isSpeaking, Action? done = null) => _animation.SetState(isSpeaking ? "BigSize" : "NormalSize", done);

    /// <summary>Moves the portrait between two distances from the slot; a puppet faces the way it goes.</summary>
    public IEnumerator<Wait?> Walk(float from, float to, float seconds)
    {
        var isFlipped = _figure.IsFlipped;
        _figure.IsFlipped = to < from;
        _isWalking = true;
        yield return Wait.For(AnimationUtility.LerpMoveAnimation(_icon, new Vector2(from, 0), new Vector2(to, 0), seconds));
        _isWalking = false;
        _figure.IsFlipped = isFlipped;
    }

    protected override void OnUpdate()
    {
        _more.SetActive(!Text.IsTyping);
        if (Text.IsTyping && Object.Loop.Time.Seconds >= _nextTickSeconds)
        {
            _nextTickSeconds = Object.Loop.Time.Seconds + SecondsBetweenTicks;
            _typingSound.Play();
        }

        var clip = _isWalking ? "run" : Text.IsTyping ? "talk" : "idle";
        clip = _figure.Clips.ContainsKey(clip) ? clip : "idle";
        if (_figure.Clip?.Name != clip && _figure.Clips.ContainsKey(clip))
        {
            _figure.Play(clip);
        }
    }

    private void ShowArt(string? id)
    {
        var assets = Object.Loop.Assets;
        _figure.Puppet = !string.IsNullOrEmpty(id) && assets.Has<Puppet>(id) ? assets.Get<Puppet>(id) : null;
        _picture.IsEnabled = _figure.Puppet == null && !string.IsNullOrEmpty(id);
        if (_picture.IsEnabled)
        {
            ItemViewUtility.SetValue(_picture, id, ResourceType.Default);
        }
    }
}
