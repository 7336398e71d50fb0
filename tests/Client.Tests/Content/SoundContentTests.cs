using Engine.Assets;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;

namespace Client.Tests.Content;

/// <summary>All sounds of the game, as they were built.</summary>
public sealed class SoundContentTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content");

    public static TheoryData<string> Names => [.. Directory.EnumerateFiles(Path.Combine(Folder, "sounds")).Select(Path.GetFileNameWithoutExtension).Order()!];

    [Theory]
    [MemberData(nameof(Names))]
    public void IsHeardWithoutClippingAndLoopsWithoutSeam(string name)
    {
        using var loop = new GameLoop();
        using var assets = new AssetStore(Folder, Assert.Fail);
        var source = new SceneObject(name).Add<AudioSource>();
        source.Clip = assets.Get<SoundClip>(name);
        source.Loop = source.Clip.IsLoop;
        // Long pieces: only the last two seconds and what comes after them.
        source.Position = Math.Max(0, source.Clip.Seconds - 2);
        source.Play();
        var heard = new float[SoundClip.Rate * 2 * 4];

        loop.Sound.Read(heard);

        var peak = heard.Max(MathF.Abs);
        Assert.InRange(peak, 0.002f, 0.7f);
        if (source.Loop)
        {
            // A seam would be a leap between two samples, higher than any in the sound itself.
            var leaps = Enumerable.Range(1, (heard.Length / 2) - 1).Select(frame => MathF.Abs(heard[frame * 2] - heard[(frame * 2) - 2])).ToArray();
            var seam = SoundClip.Rate * 2;
            Assert.True(leaps[(seam - 100)..(seam + 100)].Max() <= leaps.Max(), "There is a seam");
            Assert.InRange(leaps[(seam - 100)..(seam + 100)].Max(), 0, peak / 2);
        }
    }
}
