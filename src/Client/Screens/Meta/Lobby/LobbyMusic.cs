using Client.Framework.Windows;
using Client.Screens.Units;
using Engine.Objects;
using Engine.Sound;

namespace Client.Screens.Meta;

/// <summary>Cross-fades from the hall's music to the map's while the player is on the way to a stage, and back.</summary>
public sealed class LobbyMusic : Component
{
    private const float FadeSeconds = 0.8f;

    private readonly AudioSource _hall = null!;
    private readonly AudioSource _map = null!;
    private IWindowLogic? _windows;
    private bool _isOnTheWay;

    public void Follow(IWindowLogic windows) => _windows = windows;

    protected override void OnUpdate()
    {
        var window = _windows?.CurrentPersistentId;

        // While a zone is downloaded, the loading window lies over the hall, but the player is still on the way.
        _isOnTheWay = window == typeof(MapModel) || window == typeof(SelectionZoneModel) || window == typeof(TransportModel)
            || (_isOnTheWay && _windows?.CurrentLoading != null);
        Fade(_hall, !_isOnTheWay);
        Fade(_map, _isOnTheWay);
    }

    private void Fade(AudioSource music, bool isHeard)
    {
        var step = Object.Loop.Time.RealDelta / FadeSeconds;
        music.Volume = Math.Clamp(music.Volume + (isHeard ? step : -step), 0, 1);
        if (isHeard && !music.IsPlaying)
        {
            music.Position = music.Clip?.StoppedAt ?? 0;
            music.Play();
        }
        else if (!isHeard && music.Volume == 0)
        {
            music.Stop();
        }
    }
}
