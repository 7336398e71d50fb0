using Engine.Animation;
using Engine.Assets;

namespace Client.Tests.Content;

/// <summary>All puppets of the game, as they were built.</summary>
public sealed class PuppetContentTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content");

    public static TheoryData<string> Names => [.. Directory.EnumerateFiles(Path.Combine(Folder, "puppets")).Select(Path.GetFileNameWithoutExtension).Order()!];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItsFeetKeepPaceWithTheGround(string name)
    {
        using var assets = new AssetStore(Folder, Assert.Fail);
        var puppet = assets.Get<Puppet>(name);
        foreach (var clip in puppet.Clips.Values.Where(clip => clip.Speed > 0 && !clip.Moves(Clip.Whole)))
        {
            foreach (var (index, foot) in puppet.Shape.Parts.Index().Where(part => part.Item.IsFoot))
            {
                Assert.True(Slide(puppet, clip, index, foot) <= 4, $"{foot.Name} slides in {clip.Name}");
            }
        }
    }

    /// <summary>How far a planted foot leaves its place on the ground, in units of a traveller.</summary>
    private static float Slide(Puppet puppet, Clip clip, int index, PuppetPart foot)
    {
        var figure = new Figure(puppet);
        var (worst, stoodAt, since) = (0f, float.NaN, 0f);
        for (var step = 0; step <= 200; step++)
        {
            var time = clip.Seconds * step / 200;
            if (MathF.Abs(clip.At(foot.Name, time).Y) > 0.01f)
            {
                stoodAt = float.NaN;
                continue;
            }

            figure.Show(clip, time);
            var place = figure.PointOf(index, foot.Pivot).X / puppet.Shape.Size;
            if (float.IsNaN(stoodAt))
            {
                (stoodAt, since) = (place, time);
            }

            worst = Math.Max(worst, MathF.Abs(place - (stoodAt - (clip.Speed * (time - since)))));
        }

        return worst;
    }
}
