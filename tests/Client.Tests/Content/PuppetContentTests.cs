/*
 * Checks, for the puppets in the content folder, that feet on the ground do not slide while a clip
 * with a speed plays. A query combines puppets, clips and feet, Slide measures the worst error of
 * each combination, and the test fails with a line for each one above the limit.
 */
using Engine.Animation;
using Engine.Assets;

namespace Client.Tests.Content;

public sealed class PuppetContentTests
{
    // A smaller slide is barely visible.
    private const float GreatestSlide = 3;

    [Fact]
    public void PlantedFeetKeepPaceWithTheGround()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "content");
        using var assets = new AssetStore(folder, Assert.Fail);
        var slides =
            from path in Directory.EnumerateFiles(Path.Combine(folder, "puppets"))
            let puppet = assets.Get<Puppet>(Path.GetFileNameWithoutExtension(path))
            from clip in puppet.Clips.Values
            where clip.Speed > 0 && !clip.Moves(Clip.Whole)
            from foot in puppet.Shape.Parts
            where foot.IsFoot
            let slide = Slide(puppet, clip, foot)
            where slide > GreatestSlide
            select $"{puppet.Shape.Name}: {foot.Name} slides by {slide:0} in {clip.Name}";

        Assert.Empty(slides);
    }

    /// <summary>How far a planted foot leaves its place on the ground, in units of a traveller.</summary>
    private static float Slide(Puppet puppet, Clip clip, PuppetPart foot)
    {
        var figure = new Figure(puppet);
        var (worst, stoodAt, since) = (0f, float.NaN, 0f);
        for (var step = 0; step <= 200; step++)
        {
            var time = clip.Seconds * step / 200;
            // A raised foot ends its stand, so the next planted step sets a new starting place.
            if (MathF.Abs(clip.At(foot.Name, time).Y) > 0.01f)
            {
                stoodAt = float.NaN;
                continue;
            }

            figure.Show(clip, time);
            var place = figure.PointOf(puppet.IndexOf(foot.Name), foot.Pivot).X / puppet.Shape.Size;
            if (float.IsNaN(stoodAt))
            {
                (stoodAt, since) = (place, time);
            }

            // The ground runs backwards under the figure: at speed 100, a foot planted at 20
            // belongs at 10 after 0.1 seconds, so one found at 14 slides by 4.
            worst = Math.Max(worst, MathF.Abs(place - (stoodAt - (clip.Speed * (time - since)))));
        }

        return worst;
    }
}
