/*
 * Checks music and sound playback with clips that arrive when the test decides. The test class
 * itself is the controller's resource source: GetAsync records a pending request for a path, and
 * Deliver later publishes a clip of a chosen length to it. Between these two calls a test can
 * advance frames, which makes late or out-of-order loading repeatable. The results are read from
 * the audio sources below the controller's object and from the mixer's volumes.
 */
using Assets.Core.Audio;
using Base;
using Core.Audio;
using Core.Contracts.Audio;
using Engine.Objects;
using Engine.Sound;

namespace Client.Tests.Framework.App;

public sealed class AudioTests : IDisposable, IResourceAudio
{
    private readonly TestRun _run = new();
    /// <summary>
    /// Holds the latest request for each path. Asking for the same path again replaces the entry,
    /// so Deliver then reaches the newer request and not the former one.
    /// </summary>
    private readonly Dictionary<string, ObservableEvent<SoundClip>> _loading = [];
    private readonly AudioController _controller;

    public AudioTests()
    {
        _controller = new SceneObject("Audio").Add<AudioController>();
        _controller.Init(this);
    }

    /// <summary>
    /// Evaluated anew at each use, so the same expression gives different sources before and after
    /// frames have passed. A muted source is included as long as it is playing.
    /// </summary>
    private IEnumerable<AudioSource> Playing => _controller.Object.GetAllInChildren<AudioSource>().Where(source => source.IsPlaying);

    public void Dispose() => _run.End();

    /// <summary>
    /// Returns at once with nothing published, so the controller is left in its loading state until
    /// Deliver is called for the path.
    /// </summary>
    public IObservable<SoundClip> GetAsync(string path) => _loading[path] = new ObservableEvent<SoundClip>();

    [Theory]
    [InlineData(AudioElementType.Sound, SoundMixer.Silent, 0)]
    [InlineData(AudioElementType.Music, 0, SoundMixer.Silent)]
    public void MutingOneKindLeavesTheOtherAudible(AudioElementType muted, float effects, float music)
    {
        // The mixer value of the muted kind falls to Silent while the other stays at 0: muting
        // Sound gives (Silent, 0) for effects and music.
        _controller.Mute(muted, true);

        Assert.Equal((effects, music), (_run.Loop.Sound.GetFloat("SFXVolume"), _run.Loop.Sound.GetFloat("MusicVolume")));
    }

    [Fact]
    public void HigherPriorityMusicSilencesOtherMusicWhileItPlays()
    {
        _controller.Play(new(AudioElementType.Music, AudioPriority.Normal, "hall"), loop: true);
        Deliver("hall", 10);
        var hall = Playing.Single();

        _controller.Play(new(AudioElementType.Music, AudioPriority.High, "fanfare"), loop: false);
        // The fanfare has been requested but its clip has not arrived. The hall must stay audible
        // during that time, or slow loading would cause a gap.
        _run.Advance(5);
        Assert.False(hall.Mute);

        Deliver("fanfare", 1);
        _run.Advance(5);
        // The one-second fanfare is still playing five frames after its delivery and over ten
        // frames later. The hall is muted in between and not stopped, so the same source becomes
        // audible again.
        Assert.True(hall.Mute);
        _run.Advance(10);
        Assert.False(hall.Mute);
    }

    [Fact]
    public void EachSceneHasItsMusicAndOneWithoutAnyIsSilent()
    {
        var settings = new AmbientSettings { locationToAmbientMusic = { ["Lobby"] = "hall", ["stage"] = "wind" } };
        using var changes = new SceneChangeAudioHandler(_run.Loop.Scenes, _controller, settings);
        _run.Loop.Scenes.Fill = _ => true;
        var player = new SceneObject("Music").Add(new AmbientMusicPlayer(_controller.AudioControllerHolder, settings, AmbientMusicPlayer.AmbientType.Lobby));
        Assert.Equal("hall", Heard());

        _run.Loop.Scenes.Load("stage");
        Assert.Equal("wind", Heard());
        // A scene loaded beside the current one leaves the music alone. Loading the same scene on
        // its own afterwards makes it the current one, and as the settings have no entry for
        // "list", nothing is heard.
        _run.Loop.Scenes.Load("list", beside: true);
        Assert.Equal("wind", Heard());
        _run.Loop.Scenes.Load("list");
        Assert.Null(Heard());
        player.Destroy();

        string? Heard()
        {
            // The former piece fades first.
            _run.Advance(40);
            // Delivers each path requested so far, including earlier ones, so a former piece that
            // wrongly starts again would be noticed: SingleOrDefault throws when two sources play.
            // The keys are copied because a new path requested during delivery would change the
            // dictionary.
            _loading.Keys.ToList().ForEach(path => Deliver(path, 100));
            return Playing.SingleOrDefault()?.Clip?.Name;
        }
    }

    [Fact]
    public void MusicThatLoadsTooLateDoesNotReplaceTheNextTrack()
    {
        _controller.Play(new(AudioElementType.Music, AudioPriority.Normal, "hall"), loop: true);
        _controller.Play(new(AudioElementType.Music, AudioPriority.Normal, "stage"), loop: true);
        _run.Advance(40);

        // The clips arrive in the opposite order to the requests. The later request has to win,
        // although the clip of the earlier one comes last.
        Deliver("stage", 10);
        Deliver("hall", 10);

        Assert.Equal("stage", Playing.Single().Clip!.Name);
    }

    [Fact]
    public void ASoundTakesTheSpeakerOfALessImportantOneWhenAllAreBusy()
    {
        // Thirty sounds, step0 to step29, occupy all speakers. Each is delivered at once so that
        // its source really is playing when the next one asks.
        for (var number = 0; number < 30; number++)
        {
            Assert.NotNull(_controller.Play(new(AudioElementType.Sound, AudioPriority.Normal, $"step{number}"), loop: false));
            Deliver($"step{number}", 1);
        }

        // With equal or higher priorities everywhere, a Low sound gets no speaker and Play returns
        // null. A High one takes over the speaker of step0, the oldest, so the number of playing
        // sources stays at 30.
        Assert.Null(_controller.Play(new(AudioElementType.Sound, AudioPriority.Low, "wind"), loop: false));
        Assert.NotNull(_controller.Play(new(AudioElementType.Sound, AudioPriority.High, "bell"), loop: false));
        Deliver("bell", 1);
        Assert.Equal(30, Playing.Count());
        Assert.DoesNotContain(Playing, source => source.Clip!.Name == "step0");

        // By now the one-second clips have ended, so even the Low sound that was refused before
        // finds a speaker.
        _run.Advance(20);
        Assert.NotNull(_controller.Play(new(AudioElementType.Sound, AudioPriority.Low, "wind"), loop: false));
    }

    [Fact]
    public void AResourceNameDeterminesItsChannel()
    {
        // The number after the dot names the channel. "Rand.3" goes to Channel.3, which is
        // sources[1], while "click" carries no number and ends up on Channel.1.
        var sources = new[] { "Channel.1", "Channel.3" }.Select(name => new SceneObject(name).Add<AudioSource>()).ToList();
        var facade = new AudioFacade(sources);
        var (click, step) = (new AudioElement("click", "Sounds/click") { Clip = Clip("click", 1) }, new AudioElement("Rand.3", "Sounds/step") { RandomClips = [Clip("step", 1)] });

        facade.Play(click);
        facade.Play(step);
        Assert.Equal(["click", "step"], sources.Select(source => source.Clip?.Name));

        facade.SetMute(true, AudioElementType.Music);
        // "3.3" would go to Channel.3 as well, but with music muted the clip there has to remain
        // "step".
        facade.Play(new("3.3", "Sounds/other") { Clip = Clip("other", 1) });
        Assert.Equal("step", sources[1].Clip?.Name);
    }

    /// <summary>
    /// The length is given in samples, seconds times the clip rate, with an empty list of sample
    /// data, because the tests depend on duration and not on content.
    /// </summary>
    private static SoundClip Clip(string name, int seconds) => new(name, false, [new SoundTake(seconds * SoundClip.Rate, [])]);

    /// <summary>
    /// Throws KeyNotFoundException for a path that was never requested, so each delivery also
    /// proves that the controller asked for the clip.
    /// </summary>
    private void Deliver(string path, int seconds) => _loading[path].Publish(Clip(path, seconds));
}
