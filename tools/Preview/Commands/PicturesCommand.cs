/*
 * Finds the pictures whose names contain any of the given words and draws them in a grid of square
 * cells, ten to a row, sorted by name.
 */
using Engine.Assets;
using Engine.Text;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws many pictures side by side, each with its name.</summary>
internal sealed class PicturesCommand : IPreviewCommand
{
    private const float Side = 190;
    private const int Columns = 10;

    public string Name => "pictures";

    public string Usage => "PART-OF-NAME… (\"_portrait\", \"ui_icons\")";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        // The match respects case, and without any words nothing matches, which ends in the
        // message below.
        var names = stage.PictureNames.Where(name => arguments.Words.Any(name.Contains)).Order(StringComparer.Ordinal).ToList();
        if (names.Count == 0)
        {
            Console.Error.WriteLine("No picture is called so");
            return 1;
        }

        var rows = (names.Count + Columns - 1) / Columns;
        using var sheet = new ContactSheet(Math.Min(Columns, names.Count), rows, new SKSize(Side, Side), stage.Assets.Get<Font>("Inter-Medium").Typeface);
        foreach (var (index, name) in names.Index())
        {
            var picture = stage.Assets.Get<Picture>(name);
            var drawn = picture.Drawn;
            // Pictures are only ever made smaller: one of 400 by 200 gets the lesser of 174/400
            // and 156/200, so 0.435, while a small icon stays at 1.
            var scale = Math.Min(1, Math.Min((Side - 16) / drawn.Width, (Side - 34) / drawn.Height));
            sheet.Draw(index % Columns, index / Columns, canvas =>
            {
                // The last step applies first: the picture's middle goes to the origin, is scaled
                // there and then moves to the cell. The middle lies 9 below the cell's own, which
                // leaves more room above the picture than under it.
                canvas.Translate(Side / 2, (Side + 18) / 2);
                canvas.Scale(scale);
                canvas.Translate(-drawn.MidX, -drawn.MidY);
                picture.Draw(canvas);
            });
            sheet.Write(index % Columns, index / Columns, name);
        }

        sheet.Save(arguments.Output);
        return 0;
    }
}
