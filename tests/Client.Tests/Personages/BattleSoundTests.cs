using Client.Personages;
using Client.Scenes;
using Client.Tests.Battle;
using Engine.Animation;
using Engine.Sound;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Personages.Figures;

namespace Client.Tests.Personages;

/// <summary>Checks the mixer's real output during fights. With SOUND_FOLDER set, the recordings are saved there as WAV files.</summary>
public sealed class BattleSoundTests
{
    private const int Endless = 100_000;
    private const double WindowSeconds = 0.05;
    // How far from the moment of an action its sound may begin.
    private const double LeadSeconds = 0.25, LagSeconds = 0.15;
    // Louder than a footstep or the rush of a leap.
    private const double AudibleDecibels = -28;
    private const double OnsetDecibels = 3;
    // The mixer's limiter keeps every sample below 1, but above this it flattens the wave by more than 1.5 dB.
    private const float HighestPeak = 0.98f;

    [Theory]
    [InlineData(new[] { 1901, 1902, 1903 }, new[] { 2001, 2002, 2003 })]
    [InlineData(new[] { 1904, 1905, 1906 }, new[] { 2004, 2006, 2007 })]
    [InlineData(new[] { 1907, 1908, 1909 }, new[] { 2005, 2009, 2011 })]
    [InlineData(new[] { 1901 }, new[] { Doorkeeper, Pagehulk, 2012 })]
    [InlineData(new[] { 1902 }, new[] { Snuffer, WickKeeper })]
    public void NoActionIsSilent(int[] team, int[] mobs)
    {
        using var arena = Sparring(team, Endless, mobs);
        arena.Game.Loop.Sound.SetFloat("MusicVolume", SoundMixer.Silent);
        arena.Game.Loop.Enter(() => IIC.Get<IAudioEngine>().StopChannel("Ambient"));
        using var recording = new SoundRecording(arena.Game);
        List<(string Name, double Time)> actions = [];
        Dictionary<AbstractPersonage, Clip> clips = [];
        using var watching = arena.Game.Loop.OnLateUpdate(() => Fighter.Members.ForEach(member =>
        {
            var clip = member.Figure().Clip!;
            if (clips.GetValueOrDefault(member) != clip && clip.Events.Where(moment => moment.Name is "Hit" or "Cast" or "Shoot").ToList() is [var first, ..])
            {
                actions.Add(($"{member.Art()}/{clip.Name}", recording.Seconds + first.Time));
            }

            clips[member] = clip;
        }));

        arena.Begin();
        arena.UseEveryAbility(baseAttacks: team.Length == 1 ? 3 : 1);
        arena.Game.Run(1);
        Save(recording, $"actions-{team[0]}-{mobs[0]}");

        Assert.True(actions.Count >= (3 * team.Length) + mobs.Length, "Too few actions were seen");
        Assert.Empty(actions.Where(action => !HasOnset(recording, action.Time - LeadSeconds, LeadSeconds + LagSeconds)).Select(action => action.Name));
    }

    [Theory]
    [InlineData(new[] { 1901, 1902, 1903 }, new[] { 2001, 2002, 2003 }, 1)]
    [InlineData(new[] { 1907, 1908, 1909 }, new[] { Doorkeeper, Pagehulk }, 3)]
    [InlineData(new[] { 1904, 1905, 1906 }, new[] { Snuffer, WickKeeper }, 3)]
    public void TheMixDoesNotClipAndKeepsItsPitchAtAnySpeed(int[] team, int[] mobs, int speed)
    {
        const int ChangeMusic = 1;
        var music = mobs[0] is Doorkeeper or Snuffer ? "music_master" : "music_battle";
        using var arena = Sparring(team, Endless, mobs, [Arena.Impact(ImpactType.ImpChangeMusic, ("orvan_id", music))]);
        using var recording = new SoundRecording(arena.Game);
        var scene = Fighter.Members[0].Object.Scene;
        HashSet<(string Name, float Pitch)> heard = [];
        using var watching = arena.Game.Loop.OnLateUpdate(
            () => heard.UnionWith(scene.GetAll<AudioSource>().Where(source => source.IsPlaying).Select(source => (source.Clip!.Name, source.Pitch))));

        arena.Begin();
        arena.Fighter.WaitForTurn();
        arena.Fighter.SetSpeed(speed);
        // A master's entrance starts his music when the speed of the last battle is already in force.
        arena.RunScript(ChangeMusic);
        arena.UseEveryAbility(baseAttacks: 1);
        Save(recording, $"mix-{mobs[0]}-x{speed}");

        Assert.InRange(recording.Peak, 0.2f, HighestPeak);
        Assert.Contains((music, 1), heard);
        Assert.DoesNotContain(heard, sound => sound.Pitch != 1);
    }

    /// <summary>Whether a new sound begins in the stretch; the tail of an earlier one does not count.</summary>
    private static bool HasOnset(SoundRecording recording, double start, double seconds) => Enumerable.Range(0, (int)(seconds / WindowSeconds))
        .Select(window => start + (window * WindowSeconds))
        .Any(time => recording.Level(time, WindowSeconds) > Math.Max(AudibleDecibels, recording.Level(time - (2 * WindowSeconds), 2 * WindowSeconds) + OnsetDecibels));

    private static void Save(SoundRecording recording, string name)
    {
        if (Environment.GetEnvironmentVariable("SOUND_FOLDER") is { } folder)
        {
            recording.Save(Path.Combine(folder, name + ".wav"));
        }
    }
}
