/*
 * Plays a video by id in one view that is built once and reused. PlayVideo works out the address,
 * activates the view and passes this object to its controller, which reads Url and VideoVolume
 * from it. The view is hidden again when the controller reports the end.
 */
using Client.Framework.App;
using Engine.Loop;
using Engine.Templates;
using Systems.Systems.Video;

namespace Client.Services;

/// <summary>Plays the packaged videos in a view of its own, which is active only while one is playing.</summary>
public sealed class VideoService : IVideoService, IVideoPlaybackModel, IDisposable
{
    private const string ViewPath = "Services/VideoView";

    private readonly VideoPlayerController _view;

    public VideoService(GameLoop loop)
    {
        _view = loop.Assets.Get<Template>(ViewPath).Create<VideoPlayerController>();
        loop.Scenes.Keep(_view.Object);
        _view.Object.SetActive(false);
    }

    public string Url { get; private set; } = "";

    public float VideoAspect => 16f / 9;

    public float VideoVolume => 1;

    public void PlayVideo(string id, Action callback)
    {
        Url = new VideoData(_view.Object.Loop.ContentFolder, id).Url;
        if (!File.Exists(Url))
        {
            // A missing file counts as a video already finished, so a caller waiting for the
            // callback still goes on.
            ErrorUtility.SendError(new ClientException("no found " + Url));
            callback();
            return;
        }

        _view.Object.SetActive(true);
        _view.Play(this, () =>
        {
            // Hidden before the callback runs, because the callback may start another video, which
            // this call would otherwise hide.
            _view.Object.SetActive(false);
            callback();
        });
    }

    public void Continue() => _view.Continue();

    public void Pause() => _view.Pause();

    public void Dispose() => _view.Object.Destroy();
}
