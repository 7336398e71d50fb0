/*
 * Renders still pictures of a puppet by posing an assembled figure and drawing a crop of it. The
 * constructor builds the first figure from parts that are already drawn; Draw then adds the whole
 * figure, the cuts that the drawing's attributes ask for and the splinter to one SheetWriter.
 * Figures are kept by density and shared between pictures, so each picture must set its pose
 * before it draws. The returned sheet holds copies of the pixels and does not depend on the
 * figures, whose images Dispose frees.
 */
using Engine.Animation;
using Engine.Assets;
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Cuts the pictures of a character for lists and windows out of its puppet, in a pose of one of its clips.</summary>
internal sealed class Portraits : IDisposable
{
    private const int WholeHeight = 320;

    private static readonly SKColor Dark = SKColor.Parse("#1B1F3B");

    // Attribute, end of the picture's name, height in pixels.
    private static readonly (string Attribute, string Ending, int Height)[] Cuts =
    [
        ("data-portrait", "_portrait", 256),
        ("data-initiative", "_initiative", 128),
        ("data-pinap", "_pinap", 900),
    ];

    private const string Splinter = "data-splinter";
    private const float SplinterDensity = 1.5f;

    private readonly PuppetDrawing _puppet;
    private readonly Drawing _glass;
    /// <summary>
    /// Keyed by pixels per unit. The images are kept beside their figure because its picture pages
    /// are built on them and Dispose must find them.
    /// </summary>
    private readonly Dictionary<float, (Figure Figure, List<SKImage> Images)> _figures = [];

    /// <param name="glass">The splinter in which the faces of travellers are seen, with the groups <c>glass</c>, <c>window</c> and <c>gleam</c>.</param>
    public Portraits(PuppetDrawing puppet, IReadOnlyList<Pixels> parts, Drawing glass)
    {
        _puppet = puppet;
        _glass = glass;
        // The parts must have been drawn at the puppet's own density, since the figure is stored
        // under it. They stay the caller's to dispose.
        _figures[_puppet.Density] = Assemble(parts);
    }

    public SheetWriter Draw()
    {
        // A row of faces needs no whole figures.
        var sheet = new SheetWriter(sharesPages: false);
        var (name, root) = (_puppet.Shape.Name, _puppet.Drawing.Root);
        var isFamiliar = name.EndsWith("_familiar", StringComparison.Ordinal);
        var rest = _puppet.Clips[_puppet.Shape.Rests[0]];
        Add(sheet, name, _puppet.Shape.Box, WholeHeight, rest, 0, isTight: isFamiliar);
        if (isFamiliar)
        {
            Add(sheet, name + "_silhouette", _puppet.Shape.Box, WholeHeight, rest, 0, Dark, isTight: true);
        }

        foreach (var (attribute, ending, height) in Cuts)
        {
            if (Drawing.Text(root, attribute) == null)
            {
                continue;
            }

            var (crop, clip, time) = ReadCut(attribute);
            // For a puppet "fox_familiar" the portrait is named "fox_transfamil", while its other
            // cuts keep the full name, as in "fox_familiar_initiative".
            Add(sheet, isFamiliar && ending == "_portrait" ? name[..^"_familiar".Length] + "_transfamil" : name + ending, crop, height, clip, time);
        }

        if (Drawing.Text(root, Splinter) != null)
        {
            AddSplinter(sheet, name + "_splinters");
        }

        return sheet;
    }

    /// <summary>Travellers are upgraded with shards, so each gets a shard picture that shows its owner.</summary>
    private void AddSplinter(SheetWriter sheet, string name)
    {
        var (crop, clip, time) = ReadCut(Splinter);
        var box = _glass.Box;
        var figure = FigureFor(_puppet.Density);
        figure.Show(clip, time);
        using var surface = Pixels.NewSurface(box, SplinterDensity);
        var canvas = surface.Canvas;
        Lay("glass");
        // This layer keeps window and face apart from the glass below. Without it, SrcATop would
        // let the face show wherever there is glass, not only in the window.
        canvas.SaveLayer();
        Lay("window");
        using (var face = new SKPaint())
        using (var inWindow = new SKPaint { BlendMode = SKBlendMode.SrcATop })
        {
            canvas.SaveLayer(inWindow);
            // Width and height are scaled separately, so a crop whose proportions differ from the
            // glass's box is stretched to fill it.
            canvas.Scale(box.Width / crop.Width, box.Height / crop.Height);
            canvas.Translate(-crop.Left, -crop.Top);
            figure.Draw(canvas, face);
            canvas.Restore();
        }

        canvas.Restore();
        Lay("gleam");
        sheet.Add(new PictureInfo(name, box.Size, new SKPoint(box.MidX, box.MidY), default, []), box, Pixels.Trim(surface, box, SplinterDensity));

        void Lay(string group)
        {
            using var pixels = Paper.Draw(_glass, _glass.Groups.First(layer => _glass.Id(layer) == group), SplinterDensity, 0.7f, 0.5f);
            using var image = SKImage.FromBitmap(pixels.Bitmap);
            canvas.DrawImage(image, pixels.Place, new SKSamplingOptions(SKFilterMode.Linear));
        }
    }

    // "left top width height", and a pose as "clip@seconds" if it is not the idle pose.
    private (SKRect Crop, Clip Clip, float Time) ReadCut(string attribute)
    {
        var drawing = _puppet.Drawing;
        var written = drawing.Root.Attribute(attribute)!;
        var words = written.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var pose = words.Length == 5 ? words[4].Split('@') : [_puppet.Shape.Rests[0], "0"];
        // The count is tested first, because taking the first four words would throw if there were
        // fewer.
        if (words.Length is not (4 or 5) || pose.Length != 2 || !words[..4].Append(pose[1]).All(word => float.TryParse(word, out _)))
        {
            throw drawing.Fault(written, $"{attribute}: expected 'left top width height', optionally followed by 'clip@seconds'");
        }

        var clip = _puppet.Clips.GetValueOrDefault(pose[0]) ?? throw drawing.Fault(written, $"{attribute}: unknown clip '{pose[0]}'");
        var box = words[..4].Select(float.Parse).ToArray();
        return (SKRect.Create(box[0], box[1], box[2], box[3]), clip, float.Parse(pose[1]));
    }

    /// <param name="isTight">The picture ends where the figure ends; the box of a flying familiar includes the air below it.</param>
    private void Add(SheetWriter sheet, string name, SKRect crop, int height, Clip clip, float time, SKColor? silhouette = null, bool isTight = false)
    {
        // Pixels per unit: 320 pixels for a crop 160 units high give 2. At a density of 1.5 the
        // limit is 1.65, so the parts are drawn anew at 2, while a scale of 1.6 would reuse the
        // existing figure.
        var scale = height / crop.Height;
        // A small crop would be blurry at the animated figure's resolution.
        var figure = FigureFor(scale <= _puppet.Density * 1.1f ? _puppet.Density : scale);
        figure.Show(clip, time);
        using var surface = Pixels.NewSurface(crop, scale);
        using var paint = new SKPaint();
        // SrcIn replaces all colours by the given one but keeps the figure's alpha, and so its
        // outline.
        using var dark = silhouette is { } color ? SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn) : null;
        paint.ColorFilter = dark;
        figure.Draw(surface.Canvas, paint);

        // From here on the units are output pixels, starting at 0, which is why Trim gets density
        // 1.
        var box = SKRect.Create(crop.Width * scale, height);
        using var whole = Pixels.Whole(surface, box);
        var pixels = Pixels.Trim(whole.Bitmap, box, 1);
        // Trimming alone removes only stored pixels; the picture's size still counts the empty
        // edges unless the box shrinks too. The origin is the middle of whichever box is used.
        box = isTight ? pixels.Place : box;
        sheet.Add(new PictureInfo(name, box.Size, new SKPoint(box.Width / 2, box.Height / 2), default, []), box, pixels);
    }

    /// <summary>
    /// Draws the parts only for a density not seen before. Those parts are owned here and disposed
    /// once their images exist.
    /// </summary>
    private Figure FigureFor(float density)
    {
        if (!_figures.TryGetValue(density, out var found))
        {
            var parts = _puppet.DrawParts(density);
            _figures[density] = found = Assemble(parts);
            foreach (var part in parts)
            {
                part.Dispose();
            }
        }

        return found.Figure;
    }

    /// <summary>
    /// Parts are matched to the shape's parts by index, so both must have the same order. Each
    /// becomes a picture with one piece on its own page. Its origin is the negated corner of its
    /// place: a part that starts at x = -10 gets origin x 10, which keeps it where the file drew
    /// it.
    /// </summary>
    private (Figure Figure, List<SKImage> Images) Assemble(IReadOnlyList<Pixels> parts)
    {
        var images = parts.Select(part => SKImage.FromBitmap(part.Bitmap)).ToList();
        var pictures = parts.Select((part, index) => new Picture(
            new PictureInfo(_puppet.Shape.Parts[index].Name, part.Place.Size, new SKPoint(-part.Place.Left, -part.Place.Top), default,
                [new PicturePiece(SKRect.Create(part.Place.Size), 0, part.Bitmap.Info.Rect)]),
            [new PicturePage(images[index])]));
        return (new Figure(new Puppet(_puppet.Shape, [.. pictures], _puppet.Clips)), images);
    }

    public void Dispose()
    {
        foreach (var image in _figures.Values.SelectMany(figure => figure.Images))
        {
            image.Dispose();
        }
    }
}
