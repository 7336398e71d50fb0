/*
 * Draws a contact sheet with a row for each chosen clip, or for all clips of the puppet if none is
 * named. One Figure is posed anew for every cell and drawn at once, so the order of Show and Draw
 * matters. A given time makes it a single, larger picture per clip instead of a strip.
 */
using Engine.Animation;
using Engine.Text;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws the clips of a puppet or an effect, a row for each.</summary>
internal sealed class PuppetCommand : IPreviewCommand
{
    public string Name => "puppet";

    public string Usage => "NAME [CLIP…] [--frames COUNT] [--time SECONDS] [--scale FACTOR]";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        if (arguments.Words is not [var name, ..] || !stage.Assets.Has<Puppet>(name))
        {
            Console.Error.WriteLine("There is no such puppet");
            return 1;
        }

        var puppet = stage.Assets.Get<Puppet>(name);
        var chosen = arguments.Words.Skip(1).ToList();
        // A name that is no clip of the puppet becomes null here, which the check below turns into
        // a list of the real names.
        var clips = (chosen.Count > 0 ? chosen.Select(puppet.Clips.GetValueOrDefault) : puppet.Clips.Values).ToList();
        if (clips.Contains(null))
        {
            Console.Error.WriteLine($"It has the clips {string.Join(' ', puppet.Clips.Keys)}");
            return 1;
        }

        var time = arguments["time"] is null ? (float?)null : arguments.Number("time", 0);
        var frames = time == null ? (int)arguments.Number("frames", 10) : 1;
        // Without --scale a strip is drawn at half size and a single moment at double size.
        var scale = arguments["scale"] == null ? (time == null ? 0.5f : 2) : arguments.Scale;
        // The box grows by 30 at the top and at the bottom, but not at the sides.
        var box = SKRect.Inflate(puppet.Shape.Box, 0, 30);
        var figure = new Figure(puppet);
        using var paint = new SKPaint();
        using var sheet = new ContactSheet(frames, clips.Count, new SKSize(box.Width * scale, box.Height * scale), stage.Assets.Get<Font>("Inter-Medium").Typeface);
        foreach (var (row, clip) in clips.Index())
        {
            for (var frame = 0; frame < frames; frame++)
            {
                // For a clip of 2 s in 10 frames, a looping one is shown at 0 to 1.8, since 2.0
                // would repeat the first pose; another one ends exactly at 2.0. The Max keeps a
                // single frame from dividing by zero.
                figure.Show(clip!, time ?? clip!.Seconds * frame / Math.Max(1, clip.IsLooping ? frames : frames - 1));
                sheet.Draw(frame, row, canvas =>
                {
                    canvas.Scale(scale);
                    canvas.Translate(-box.Left, -box.Top);
                    figure.Draw(canvas, paint);
                });
            }

            sheet.Write(0, row, $"{clip!.Name}, {clip.Seconds} s");
        }

        sheet.Save(arguments.Output);
        return 0;
    }
}
