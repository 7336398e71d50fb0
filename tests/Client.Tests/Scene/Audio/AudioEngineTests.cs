/*
 * Checks which sounds play together, how they fade, pause and wait, and what the engine reports.
 * Each test first registers the definitions "a" and "b" in a new container, then plays them
 * through the engine and lets the scene advance in frames of 0.1 s. Results are read from the
 * audio sources in the scene, not from the engine, so a sound that is still fading out counts as
 * playing.
 */
using Client.Scenes;
using Engine.Objects;
using Engine.Sound;

namespace Client.Tests.Scenes;

public sealed class AudioEngineTests : IDisposable
{
    private readonly BareScene _scene = new();
    private readonly AudioEngine _audio = new();
    /// <summary>
    /// Null until Register runs, which therefore has to come before Play and before any look at the
    /// playing sources.
    /// </summary>
    private SceneObject _container = null!;

    private List<AudioSource> Playing => _container.Scene.GetAll<AudioSource>().FindAll(source => source.IsPlaying);

    private string PlayingSources => string.Join(' ', Playing.Select(source => source.Object.Name).Order());

    // "a" plays music_hall and "b" is requested, in the same frame or later.
    [Theory]
    [InlineData("Music", "music_map", false, 2, "a b")]
    [InlineData("Music", "music_hall", false, 2, "a")]
    [InlineData("Music", "music_hall", true, 2, "b")]
    [InlineData("Music", "music_hall", true, 0, "a")]
    [InlineData("Single Sounds", "music_map", false, 2, "a")]
    [InlineData("Single Sounds", "music_map", true, 2, "b")]
    [InlineData("Single Sounds", "music_map", true, 0, "a")]
    [InlineData("Sound", "music_hall", false, 2, "a b")]
    public void TheChannelDecidesWhichSoundsPlayTogether(string channel, string clip, bool interrupts, int framesBetween, string expected)
    {
        // With 0 frames between them both requests fall into the same frame, and there even an
        // interrupting "b" gives way to "a". Two frames later it replaces "a".
        Register(channel, a: "audioClips='music_hall'", b: $"audioClips='{clip}' interruptThread='{(interrupts ? "yes" : "no")}'");
        Play("a");
        _scene.Step(framesBetween);
        Play("b");

        Assert.Equal(expected, PlayingSources);
    }

    /// <summary>
    /// Three frames put the first clip at 0.3 s. A plain second request leaves it running there,
    /// while an interrupting one moves on to the next clip of the sequence and starts it at 0.
    /// </summary>
    [Theory]
    [InlineData("no", "music_hall", 0.3f)]
    [InlineData("yes", "music_map", 0)]
    public void OnlyAnInterruptingSoundRestartsItself(string interrupts, string clip, float position)
    {
        Register("Music", $"audioClips='music_hall music_map' playMode='Sequentially' loop='yes' interruptThread='{interrupts}'");
        Play("a");
        _scene.Step(3);
        Play("a");

        Assert.Equal(clip, Playing.Single().Clip!.Name);
        Assert.Equal(position, Playing.Single().Position, 0.01f);
    }

    /// <summary>
    /// The position of 0.6 s is the 0.5 s played before the pause plus the one frame after
    /// resuming, so the time spent fading out does not count. After a stop the next clip has played
    /// just that one frame, 0.1 s.
    /// </summary>
    [Theory]
    [InlineData(true, "music_hall", 0.6f)]
    [InlineData(false, "music_map", 0.1f)]
    public void APausedSoundResumesItsClipAndAStoppedOneMovesOn(bool pauses, string clip, float position)
    {
        Register("Music", "audioClips='music_hall music_map' playMode='Sequentially' loop='yes' fadeOutTime='0.3'");
        Play("a");
        _scene.Step(5);
        if (pauses)
        {
            _audio.Pause("a", _container);
        }
        else
        {
            _audio.Stop("a", _container);
        }

        // Six frames outlast the fade-out of 0.3 s, so both the paused and the stopped sound must
        // be silent by now.
        _scene.Step(6);
        Assert.Empty(Playing);
        Play("a");
        _scene.Step();

        Assert.Equal(clip, Playing.Single().Clip!.Name);
        Assert.Equal(position, Playing.Single().Position, 0.01f);
    }

    /// <summary>
    /// Both fades take four frames. The wide volume ranges catch a fade on its way, and the exact
    /// 0.8 shows that the fade-in ends at the defined volume. The container is hidden right after
    /// the stop, yet the source has to finish its fade before it is found under the container
    /// again.
    /// </summary>
    [Fact]
    public void AFadeOutOutlivesItsHiddenContainerAndThenReturnsToIt()
    {
        Register("Music", "audioClips='music_hall' loop='yes' volume='0.8' fadeInTime='0.4' fadeOutTime='0.4'");
        Play("a");
        _scene.Step(2);
        var source = Playing.Single();
        Assert.InRange(source.Volume, 0.3f, 0.7f);
        _scene.Step(4);
        Assert.Equal(0.8f, source.Volume);

        _audio.Stop("a", _container);
        _container.SetActive(false);
        _scene.Step();
        Assert.True(source.IsPlaying);
        Assert.InRange(source.Volume, 0.3f, 0.7f);
        _scene.Step(5);

        Assert.False(source.IsPlaying);
        Assert.Same(_container, source.Object.Parent);
    }

    [Fact]
    public void ShufflePlaysEveryClipPerCycleAndNoneTwiceInARow()
    {
        Register("Sound", "audioClips='slash blunt arrow' playMode='Shuffle'");
        var clips = Enumerable.Range(0, 90).Select(_ =>
        {
            Play("a");
            return Playing.Single().Clip!.Name;
        }).ToList();

        // Chunks of three check each cycle, and the neighbouring pairs also check the 29 borders
        // between cycles. If a new cycle could start with the clip just played, one border in
        // three would show it, so 90 plays hardly miss it.
        Assert.All(clips.Chunk(3), cycle => Assert.Equal(3, cycle.Distinct().Count()));
        Assert.All(clips.Zip(clips.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    /// <summary>
    /// Each request gets a source of its own, so two play at once. The callback was passed with the
    /// second request and must run once. After 2 s no scene root may still hold an audio source.
    /// </summary>
    [Fact]
    public void InstancesOverlapReportCompletionAndRemoveThemselves()
    {
        Register("Sound", "audioClips='blunt'", source: "useAsInstance='yes'");
        var completed = 0;
        Play("a");
        _audio.Play("a", _container, () => completed++);
        Assert.Equal(2, Playing.Count);
        _scene.Step(20);

        Assert.Equal(1, completed);
        Assert.DoesNotContain(_container.Scene.Roots, root => root.Get<AudioSource>() != null);
    }

    [Theory]
    [InlineData("", 2, 1)]
    [InlineData("ignoreTimeScaling='yes'", 1, 1)]
    [InlineData("isVoice='yes'", 1, 0)]
    public void TheGamesSpeedRaisesThePitchAndMutesVoices(string source, float pitch, float volume)
    {
        Register("Sound", "audioClips='blunt'", source: source);
        // Set before the sound starts. A scale of 2 doubles the pitch, unless the source ignores
        // time scaling or is a voice, which keeps pitch 1 but falls silent.
        _scene.Loop.Time.Scale = 2;
        Play("a");

        Assert.Equal((pitch, volume), (Playing.Single().Pitch, Playing.Single().Volume));
    }

    [Fact]
    public void PlayingAloneFadesOutTheRestOfTheChannel()
    {
        Register("Music", "audioClips='music_hall' loop='yes' fadeOutTime='0.3'", "audioClips='music_map' loop='yes'");
        Play("a");
        _audio.PlayAlone("b", _container);
        // "a" is still within its fade-out of 0.3 s. Six frames later it is gone, and asking for
        // "b" again must neither double nor stop it.
        Assert.Equal("a b", PlayingSources);
        _scene.Step(6);
        _audio.PlayAlone("b", _container);

        Assert.Equal("b", PlayingSources);
    }

    [Theory]
    [InlineData(false, "b")]
    [InlineData(true, "")]
    public void ATuneWaitsForTheJingleAndGoesOnWhereItStopped(bool isStoppedMeanwhile, string expected)
    {
        Register("Single Sounds", "audioClips='blunt'");
        // The next Register replaces the container, so the jingle's own container is kept here.
        // From then on "a" means the jingle in one container and a tune in the other.
        var (jingles, jingleSeconds) = (_container, _scene.Loop.Assets.Get<SoundClip>("blunt").Seconds);
        Register("Music", "audioClips='music_hall' loop='yes'", "audioClips='music_hall' loop='yes'");
        Play("a");
        _scene.Step(5);
        _audio.Stop("a", _container);

        _audio.Play("a", jingles);
        _audio.PlayTune("b", _container);
        _scene.Step();
        Assert.Equal("a", PlayingSources);
        if (isStoppedMeanwhile)
        {
            _audio.StopChannel("Music");
        }

        // Lasts a few frames longer than the jingle. The waiting tune "b" shares its clip with the
        // stopped "a" and goes on from about 0.5 s, not from the start. If its channel was stopped
        // meanwhile, it must not start at all.
        _scene.Step((int)(jingleSeconds / BareScene.FrameSeconds) + 3);

        Assert.Equal(expected, PlayingSources);
        Assert.All(Playing, tune => Assert.InRange(tune.Position, 0.5f, 0.8f));
    }

    [Fact]
    public void AClearedContainerKeepsPlayingButItsIdsAreUnknown()
    {
        Register("Music", "audioClips='music_hall' loop='yes'");
        Play("a");
        _audio.ClearAudioBase(_container);
        _audio.Stop("a", _container);
        Play("a");

        Assert.Equal("a", PlayingSources);
        // Two calls use the forgotten id, but together they may leave just one entry in the log.
        Assert.Equal(1, _scene.Log.Count("[Audio Engine]: audio data with id [a] not found"));
    }

    public void Dispose() => _scene.Dispose();

    private void Play(string id) => _audio.Play(id, _container);

    /// <summary>Registers the sounds "a" and "b", each with a source of its own.</summary>
    private void Register(string channel, string a, string b = "", string source = "")
    {
        // The extra source attributes go to "a" alone, while both sources share the channel.
        // Without attributes for "b" its definition has no clips.
        _container = _scene.Create($"""
            <object>
              <AudioDefinitionContainer>
                <AudioDefinition id="a" audioSourceId="a" {a}/>
                <AudioDefinition id="b" audioSourceId="b" {b}/>
              </AudioDefinitionContainer>
              <sound id="a" volume="0"><AudioEngineSource id="a" channel="{channel}" {source}/></sound>
              <sound id="b" volume="0"><AudioEngineSource id="b" channel="{channel}"/></sound>
            </object>
            """);
        // No resource service: the clips are given directly.
        _container.Get<AudioDefinitionContainer>()!.Initialize(null!, _audio);
    }
}
