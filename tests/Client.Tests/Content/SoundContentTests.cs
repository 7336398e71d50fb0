/*
 * Plays the end of each sound in the content folder and checks its loudness and, for loops, the
 * join. The test loads the clips into a list first, then runs Fault on them in parallel. Each call
 * has its own GameLoop and returns null or a description of the trouble.
 */
using Engine.Assets;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;

namespace Client.Tests.Content;

public sealed class SoundContentTests
{
    [Fact]
    public void EverySoundIsHeardWithoutClippingAndLoopsWithoutSeam()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "content");
        using var assets = new AssetStore(folder, Assert.Fail);
        var clips = Directory.EnumerateFiles(Path.Combine(folder, "sounds")).Select(path => assets.Get<SoundClip>(Path.GetFileNameWithoutExtension(path))).ToList();

        Assert.NotEmpty(clips);
        Assert.Empty(clips.AsParallel().Select(Fault).Where(fault => fault != null));
    }

    private static string? Fault(SoundClip clip)
    {
        using var loop = new GameLoop();
        var source = new SceneObject(clip.Name).Add(new AudioSource { Clip = clip, Loop = clip.IsLoop });
        // For long pieces, check only the last two seconds and what follows the loop point.
        var seam = (int)(Math.Min(clip.Seconds, 2) * SoundClip.Rate);
        source.Position = clip.Seconds - (seam / (float)SoundClip.Rate);
        source.Play();
        // Four seconds of two interleaved channels: at most two before the clip's end, the rest
        // after it.
        var heard = new float[SoundClip.Rate * 4 * 2];
        loop.Sound.Read(heard);

        var peak = heard.Max(MathF.Abs);
        if (peak is < 0.002f or > 0.7f)
        {
            return $"{clip.Name} has a peak of {peak}";
        }

        // Compares the first channel in neighbouring frames around the loop point; with a peak of
        // 0.4, a step above 0.1 is a leap.
        var leap = Enumerable.Range(seam - 100, 200).Max(frame => MathF.Abs(heard[frame * 2] - heard[(frame * 2) - 2]));
        return clip.IsLoop && leap > peak / 4 ? $"{clip.Name} leaps by {leap} where it begins anew" : null;
    }
}
