using Client.Framework.Windows;
using Engine.Video;

namespace Client.Story;

/// <summary>Plays the model's film from the moment it is shown until it ends or is skipped.</summary>
public sealed class VideoScreen : BaseWindow<VideoModel>
{
    private readonly VideoPlayer _player = null!;
    private VideoModel _model = null!;

    public void Pause() => _player.Pause();

    public void Continue()
    {
        if (_player.IsPaused)
        {
            _player.Play();
        }
    }

    public void Skip()
    {
        _player.Stop();
        _model.EndCallback();
    }

    protected override void OnCreated() => _player.Ended += Skip;

    protected override void OnIniting(VideoModel model) => _model = model;

    protected override void OnShowing(Action callback)
    {
        base.OnShowing(callback);
        _player.Url = _model.Url;
        _player.Volume = _model.VideoVolume;
        _player.Play();
    }
}
