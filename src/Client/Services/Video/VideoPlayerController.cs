using Engine.Objects;
using Engine.Video;

namespace Client.Services;

/// <summary>Drives the video player of a view and reports the end of each video exactly once.</summary>
public sealed class VideoPlayerController : Component
{
    private readonly VideoPlayer _player = null!;
    private Action? _onVideoEnded;

    public void Play(IVideoPlaybackModel model, Action endCallback)
    {
        _onVideoEnded = endCallback;
        _player.Url = model.Url;
        // A film's music and sounds are one track, so either switch mutes it.
        var isHeard = !SoundSwitches.IsAnyOff(Object.Loop);
        _player.Volume = isHeard ? model.VideoVolume : 0;
        if (isHeard)
        {
            SoundSwitches.SilenceForFilm(Object.Loop);
        }

        _player.Play();
    }

    public void Continue()
    {
        if (_player.IsPaused)
        {
            _player.Play();
        }
    }

    public void Pause() => _player.Pause();

    public void Skip() => FinalizingVideo();

    protected override void OnCreated() => _player.Ended += FinalizingVideo;

    protected override void OnDisabled() => SoundSwitches.Restore(Object.Loop);

    private void FinalizingVideo()
    {
        var callback = _onVideoEnded;
        _onVideoEnded = null;
        _player.Stop();
        callback?.Invoke();
    }
}
