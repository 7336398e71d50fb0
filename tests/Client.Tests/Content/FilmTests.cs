/*
 * Plays a film file through a VideoPlayer on a scene object and checks its picture, its pause and
 * its end. The constructor builds the screen and counts Ended in _ends, which the tests read after
 * moving the loop. Game time moves only when a test calls Advance or Wait.
 */
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Video;

namespace Client.Tests.Content;

public sealed class FilmTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly VideoPlayer _player;
    private int _ends;

    public FilmTests()
    {
        var screen = new SceneObject("Screen", null, new RectTransform());
        screen.Add<RawImage>();
        _player = screen.Add<VideoPlayer>();
        _player.Url = Path.Combine(AppContext.BaseDirectory, "content", "Video", "still_water_end.mp4");
        _player.Ended += () => _ends++;
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void ShowsItsPicturesAndEndsOnce()
    {
        _player.Play();
        Advance(1);
        Wait(() => _player.Texture != null);
        Assert.Equal((1280, 720), (_player.Texture!.Width, _player.Texture.Height));
        Assert.Same(_player.Texture, _player.Object.Get<RawImage>()!.Texture);

        _player.Pause();
        var position = _player.Position;
        Advance(1);
        Assert.Equal(position, _player.Position, 0.001);
        Assert.Equal(0, _ends);

        _player.Play();
        Advance(10);
        Assert.Equal((1, false), (_ends, _player.IsPlaying));
        // Runs on past the end, since a finished film must not raise Ended again.
        Advance(1);
        Assert.Equal(1, _ends);
    }

    [Fact]
    public void ABrokenFilmEndsImmediately()
    {
        var path = Path.GetTempFileName();
        // The first 50,000 bytes give a file that exists but breaks off, while the second URL
        // names no file.
        File.WriteAllBytes(path, File.ReadAllBytes(_player.Url)[..50_000]);
        foreach (var url in new[] { path, path + ".missing" })
        {
            _ends = 0;
            _player.Url = url;
            _player.Play();
            // Play itself must not raise Ended, even here; the event has to come from a later step
            // of the loop.
            Assert.Equal(0, _ends);
            Advance(0.1);
            Assert.Equal(1, _ends);
        }

        File.Delete(path);
    }

    /// <summary>
    /// Runs whole frames of 0.02 seconds: 0.1 gives five frames, 1 gives fifty.
    /// </summary>
    private void Advance(double seconds)
    {
        for (var frame = 0; frame < seconds * 50; frame++)
        {
            _loop.Advance(0.02);
        }
    }

    // The pictures come from another thread.
    private void Wait(Func<bool> condition) => Assert.True(
        SpinWait.SpinUntil(
            () =>
            {
                _loop.Advance(0.001);
                return condition();
            },
            TimeSpan.FromSeconds(30)),
        "No picture comes");
}
