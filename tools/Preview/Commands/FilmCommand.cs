/*
 * Reads evenly spaced pictures from a film in the content folder beside the program and puts them
 * on a contact sheet, each with its time in seconds. The first and the last picture of the film
 * are both included when more than one is asked for.
 */
using Engine.Text;
using Engine.Video;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws pictures of a film, from its beginning to its end.</summary>
internal sealed class FilmCommand : IPreviewCommand
{
    private const int Columns = 4;

    public string Name => "film";

    public string Usage => "NAME [--frames COUNT]";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        var path = Path.Combine(AppContext.BaseDirectory, "content", "Video", $"{arguments.Words.FirstOrDefault()}.mp4");
        if (!File.Exists(path))
        {
            Console.Error.WriteLine("There is no such film");
            return 1;
        }

        var count = (int)arguments.Number("frames", 12);
        using var film = new VideoFile(path);
        // The rows are rounded up: 12 pictures need 3 rows, 13 need 4.
        using var sheet = new ContactSheet(Columns, (count + Columns - 1) / Columns, new SKSize(480, 270), stage.Assets.Get<Font>("Inter-Medium").Typeface);
        for (var frame = 0; frame < count; frame++)
        {
            // With 12 frames of a film of 241 pictures, frame 0 gives picture 0 and frame 11 gives
            // 240. A count of 1 would divide by zero without the Max.
            var number = (film.Pictures - 1) * frame / Math.Max(1, count - 1);
            using var picture = SKImage.FromEncodedData(film.ReadPicture(number));
            sheet.Draw(frame % Columns, frame / Columns, canvas => canvas.DrawImage(picture, SKRect.Create(480, 270), new SKSamplingOptions(SKFilterMode.Linear)));
            sheet.Write(frame % Columns, frame / Columns, $"{number * film.SecondsPerPicture:0.0} s");
        }

        sheet.Save(arguments.Output);
        return 0;
    }
}
