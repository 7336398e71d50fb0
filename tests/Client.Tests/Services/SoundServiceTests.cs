/*
 * Plays sounds and films in a running offscreen game and reads the result back from its audio
 * sources, mixer and video view. The test runner builds a new instance for each test, so the
 * player started by the field initialiser belongs to one test and Dispose ends it. Calls that play
 * or skip something go through the loop's Enter, and the assertions then read the state those
 * calls left behind.
 */
using Assets.Core.Audio;
using Base;
using Client.Framework.Resources;
using Client.Services;
using Core.Audio;
using Core.Contracts.Audio;
using Engine.Objects;
using Engine.Sound;
using Harness;
using Systems.Resource.Core.Client;

namespace Client.Tests.Services;

/// <summary>The sound and video services of the running game.</summary>
public sealed class SoundServiceTests : IDisposable
{
    private readonly TestPlayer _player = TestPlayer.Start(new(NamedPlayer.Beginner));

    private OffscreenGame Game => _player.Game;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void ChannelServicePlaysAListedSoundAndIgnoresAnUnknownOne() => Game.Loop.Enter(() =>
    {
        // A second service on the game's loop, apart from the one the game resolves, so the last
        // assertion can show that the game's own channel 1 stays silent.
        using var service = AudioService.Create(Game.Services.Resolve<AudioElementProvider>(), Game.Loop);
        var channel = service.Facade.GetSources(1);

        service.Play("nothing");
        Assert.False(channel.IsPlaying);

        service.Play("click");
        Assert.Equal((true, "click"), (channel.IsPlaying, channel.Clip!.Name));
        Assert.IsType<AudioEngineService>(Game.Services.Resolve<IAudioService>());
        Assert.False(Game.Services.Resolve<AudioFacade>().GetSources(1).IsPlaying);
    });

    [Fact]
    public void FixedAndSampleSoundsHaveClips()
    {
        var speakers = new SceneObject("Audio");
        var controller = speakers.Add<AudioController>();
        controller.Init(new Clips(Game.Services.Resolve<IResourceService>()));
        var samples = speakers.Add(new SampleAudioLibraryBind { AudioControllerHolder = controller.AudioControllerHolder });

        Game.Loop.Enter(() =>
        {
            // Five sounds are asked for here but four clips are expected below, so one of these
            // requests must start nothing.
            Array.ForEach([(int)SampleSoundType.Sample1, (int)SampleSoundType.Sample2, 7], samples.PlaySound);
            controller.Play(AudioLibrary.SceneLoading, loop: false);
            controller.Play(AudioLibrary.JingleEndBattleWin, loop: false);
        });
        Game.Step();

        var playing = speakers.GetAllInChildren<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip!.Name);
        // The names are sorted first, so the list is alphabetical and says nothing about the order
        // of playing.
        Assert.Equal(["battle_won", "click", "scene_loading", "tab"], playing.Order());
    }

    [Fact]
    public void EachVideoCallsBackOnceWhetherItIsMissingSkippedOrPlayedToItsEnd()
    {
        var videos = Game.Services.Resolve<IVideoService>();
        var view = Game.Loop.Scenes.Lasting.Roots.SelectMany(root => root.GetAllInChildren<VideoPlayerController>(includeInactive: true)).Single();
        var ended = new List<string>();
        Game.Log.Expect("no found");

        // An unknown id must still call back, though the view never opens for it.
        Play("missing", "nothing");
        Assert.False(view.Object.IsActiveInHierarchy);
        Play("skipped", "still_water_end");
        Assert.True(view.Object.IsActiveInHierarchy);
        // The film has music of its own.
        Assert.Equal(SoundMixer.Silent, Game.Loop.Sound.GetFloat("MusicVolume"));
        Game.Loop.Enter(view.Skip);
        Assert.Equal(0, Game.Loop.Sound.GetFloat("MusicVolume"));
        // Nothing plays any more, so this skip must not call back: a second "skipped" would break
        // the list below.
        Game.Loop.Enter(view.Skip);
        Play("whole", "still_water_end");
        // The view closing by itself marks the end of the film, as no skip is sent this time.
        Game.RunUntil(() => !view.Object.IsActiveInHierarchy, "the end of the video", seconds: 60);

        Assert.Equal(["missing", "skipped", "whole"], ended);

        void Play(string name, string id) => Game.Loop.Enter(() => videos.PlayVideo(id, () => ended.Add(name)));
    }

    private sealed class Clips(IResourceService resources) : IResourceAudio
    {
        public IObservable<SoundClip> GetAsync(string path) => new ObservableValue<SoundClip>(resources.GetSync<SoundClip>(path)!);
    }
}
