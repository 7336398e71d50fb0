using ContentBuilder.Sound;
using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Engine.Sound;
using Engine.Templates;
using SkiaSharp;

namespace ContentBuilder.Film;

/// <summary>Plays a scene of the game and records it. The timeline on the scene's root gives its duration.</summary>
internal sealed class Studio : IDisposable, ITexts
{
    private const int PicturesPerSecond = 25;
    private const int Width = 1280;
    private const int Height = 720;
    private const int Quality = 80;

    private readonly string _content;
    private readonly AssetStore _store;
    private readonly UsedAssets _used;
    private readonly GameLoop _loop;
    private readonly Timeline? _timeline;

    /// <param name="contentFolder">The content built so far.</param>
    /// <param name="templateFolder">The source folder, so that faults name their files.</param>
    public Studio(string contentFolder, string templateFolder, string template)
    {
        _content = contentFolder;
        _store = new AssetStore(contentFolder, _ => { });
        _used = new UsedAssets(_store);
        _loop = new GameLoop { Assets = _used, Screen = { Size = new(Width, Height) } };
        var templates = new TemplateLibrary(templateFolder, _used, this);
        templates.Faulted += Faults.Add;
        _timeline = templates.Create(template)?.Get<Timeline>();
        if (_timeline == null)
        {
            Faults.Add(new TemplateFault(new TemplatePlace(Path.Combine(templateFolder, template + ".xml"), 1), "a film needs a Timeline on its root"));
        }
    }

    public List<TemplateFault> Faults { get; } = [];

    /// <summary>The data of every asset that the film uses.</summary>
    public IEnumerable<byte[]> Sources => _used.Files(_content).Select(File.ReadAllBytes);

    /// <summary>Returns a complete .mp4 file.</summary>
    public byte[] Play()
    {
        var pictures = new List<Task<byte[]>>();
        var sound = new Mix();
        var renderer = new Renderer(_loop);
        // Each frame gets one frame's duration of sound.
        var heard = new float[SoundClip.Rate / PicturesPerSecond * 2];
        _loop.Sound.Read([]);
        do
        {
            _loop.Advance(1.0 / PicturesPerSecond);
            using var recorder = new SKPictureRecorder();
            renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, Width, Height)));
            var frame = recorder.EndRecording();
            pictures.Add(Task.Run(() => Develop(frame)));
            _loop.Sound.Read(heard);
            sound.Append(heard);
        }
        while (_timeline!.IsPlaying);

        return Mp4Writer.Write(Width, Height, PicturesPerSecond, [.. pictures.Select(picture => picture.Result)], Coder.Code(sound, isLoop: false));
    }

    private static byte[] Develop(SKPicture frame)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        surface.Canvas.Clear(SKColors.Black);
        surface.Canvas.DrawPicture(frame);
        frame.Dispose();
        using var image = surface.Snapshot();
        using var jpeg = image.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return jpeg.ToArray();
    }

    // Films are the same in every language.
    string? ITexts.Find(string label) => null;

    public void Dispose()
    {
        _loop.Dispose();
        _store.Dispose();
    }
}
