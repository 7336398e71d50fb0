using Base;
using Engine.Objects;
using Engine.Sound;
using RiziVuder.Logic;

namespace Client.Services;

/// <summary>Mutes a music source of the hall's scene while the player has switched music off.</summary>
public sealed class AudioWidget : Component
{
    private readonly AudioSource _music = null!;
    private IDisposable? _subscription;

    public void Init(IClientLogicContext context)
    {
        _subscription?.Dispose();
        _subscription = context.State.SettingsState.MusicOff.Subscribe(isOff => _music.Mute = isOff);
    }

    protected override void OnDestroyed() => _subscription?.Dispose();
}
