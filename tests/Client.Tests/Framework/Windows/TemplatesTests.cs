/*
 * Opens the game's XML templates off screen and checks that they load, that their texts fit and
 * that repeated copies match. Two of the tests walk the template library: one shows each
 * standalone template on an inactive holder and measures its labels at several screen sizes, the
 * other compares text descriptions of the first and third copy. Both gather their findings as
 * strings and assert at the end, so one run names several broken templates. The remaining tests
 * cover a window's show and hide motion, the space a list gets in an auto-sized window, and the
 * kit gallery against a kept picture.
 */
using System.Numerics;
using System.Xml.Linq;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using Harness;
using SkiaSharp;

namespace Client.Tests.Framework.Windows;

public class TemplatesTests
{
    /// <summary>
    /// One ordinary wide, one extra wide and one nearly square shape, because a text that fits at
    /// 1280x720 may still be cut where the width or height is shared out differently.
    /// </summary>
    private static readonly Vector2[] ScreenSizes = [new(1280, 720), new(2560, 1080), new(1024, 768)];

    [Theory]
    [InlineData("ru")]
    [InlineData("en")]
    public void EveryTemplateOpensAndNoTextIsCut(string language)
    {
        using var game = OffscreenGame.Start(new(Language: language));
        var stage = new TemplateStage(game);
        game.Log.Expect("");
        // Entries written while the game started are left out later by skipping this many.
        var logged = game.Log.Entries.Count;
        var faults = new List<string>();

        foreach (var path in StandaloneTemplates(stage.Templates))
        {
            faults.AddRange(Open(game, stage, path));
        }

        // A component may log its failure instead of throwing it, so errors logged while the
        // templates were open count as faults beside those that Open returned.
        faults.AddRange(game.Log.Entries.Skip(logged).Where(entry => entry.Level is LogLevel.Error or LogLevel.Exception).Select(entry => entry.ToString()));
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void EveryCopyIsLikeTheFirst()
    {
        using var game = OffscreenGame.Start();
        var stage = new TemplateStage(game);
        game.Log.Expect("");
        var differences = new List<string>();

        foreach (var path in stage.Templates.Paths.Where(path => !path.StartsWith("scenes/")))
        {
            var template = stage.Templates.Find(path)!;
            // A template that needs a canvas gets a holder with a RectTransform below the stage's
            // canvas, and any other a plain object without a parent.
            var holder = new SceneObject("holder", template.NeedsCanvas ? stage.Canvas : null, template.NeedsCanvas ? new RectTransform() : null);
            holder.SetActive(false);

            // The first two are built from the file, the third from recorded steps.
            var first = Describe(template, holder);
            // This second copy is thrown away, but it has to be made: without it the next one
            // would be the second and would still be built from the file.
            template.Create(holder).Destroy();
            var third = Describe(template, holder);
            // Zip stops at the shorter list and Take(1) keeps the first differing line, since one
            // early difference usually shifts those after it.
            differences.AddRange(first.Zip(third).Where(lines => lines.First != lines.Second).Take(1).Select(lines => $"{path}: {lines.First}, then {lines.Second}"));
            // Catches what Zip passes over: with 10 and 12 lines only 10 pairs are compared, and
            // the two extra lines show up here.
            Assert.Equal(first.Count, third.Count);
            holder.Destroy();
        }

        Assert.True(differences.Count == 0, string.Join('\n', differences));
    }

    [Fact]
    public void AWindowComesAndGoes()
    {
        using var stage = new ViewStage();
        var window = stage.Show("kit/window");
        var (rect, group, motion) = ((RectTransform)window.Transform, window.Get<CanvasGroup>()!, window.Get<TransitionsContainer>()!);
        var seen = new List<string>();

        stage.Executor.Execute(motion.ShowTransition()!, () => seen.Add("shown"));
        stage.Run(0.05f);
        // After three frames the window is still on its way: it is off its place, partly
        // transparent, and the callback has not come.
        Assert.True(rect.AnchoredPosition.Y < 0 && group.Alpha < 1 && seen.Count == 0);
        stage.Run(0.3f);
        Assert.Equal((Vector2.Zero, 1, Vector3.One), (rect.AnchoredPosition, group.Alpha, rect.LocalScale));

        stage.Executor.Execute(motion.HideTransition()!, () => seen.Add("hidden"));
        stage.Run(0.2f);
        Assert.Equal(0, group.Alpha);
        // Each callback came once, and the first was not repeated by the hide transition.
        Assert.Equal(["shown", "hidden"], seen);
    }

    [Fact]
    public void AListHasRoomInAWindowThatGrowsWithItsContent()
    {
        using var game = OffscreenGame.Start();
        // The height is "auto", so the window takes it from its content, while a list takes its
        // room from the window; neither may end up with nothing.
        var window = new TemplateStage(game).ShowXml("""<window size="900 auto"><list id="entries" item="body"/></window>""");
        game.Run(0.1);

        var list = window.GetAllInChildren<RectTransform>().Find(rect => rect.Object.Name == "entries")!;
        Assert.True(list.Box.Size is { X: >= 300, Y: >= 200 }, $"The list is {list.Box.Size} large");
    }

    [Fact]
    public void TheKitLooksAsKept()
    {
        using var game = OffscreenGame.Start(new(Language: "ru") { Size = new Vector2(1280, 720) });
        var view = new TemplateStage(game).Show("preview/kit-gallery");
        game.Run(0.5);

        // Portraits change with each stroke of an artist.
        view.GetAllInChildren<Image>().FindAll(image => image.Picture?.Name.EndsWith("_portrait") == true).ForEach(image => image.IsEnabled = false);
        // The picture is taken at the width the game was started with, after half a second for the
        // view to settle.
        using var image = game.Snapshot(1280);
        using var drawn = SKBitmap.FromImage(image);
        KeptPicture.Compare("gallery", drawn);
    }

    // A feature's own pieces call methods of their window, so they are checked as part of it; scenes are checked by playing them.
    // Before the components are told of their creation, which many can't bear without a model.
    private static List<string> Describe(Template template, SceneObject holder)
    {
        var lines = new List<string>();
        // The lines are gathered inside the build callback, because the object has to be described
        // at that moment; the finished object is then destroyed at once.
        SceneObject.Build(() =>
        {
            var made = template.Create(holder);
            lines.AddRange(ObjectText.Of(made));
            return made;
        }).Destroy();
        return lines;
    }

    /// <summary>
    /// Picks the templates that can be opened alone. Lower-case element names in the XML files are
    /// collected, and a template whose file name is among them counts as a piece of another. So
    /// "shop/row" drops out if some file contains a row element, while "kit/row" stays.
    /// </summary>
    private static IEnumerable<string> StandaloneTemplates(TemplateLibrary templates)
    {
        var paths = templates.Paths.ToList();
        Assert.NotEmpty(paths);
        var folder = Path.Combine(AppContext.BaseDirectory, "content", "templates");
        var used = paths.SelectMany(path => XDocument.Load(Path.Combine(folder, path + ".xml")).Descendants())
            .Select(element => element.Name.LocalName).Where(name => char.IsLower(name[0])).ToHashSet();
        return paths.Where(path => !path.StartsWith("scenes/") && (path.StartsWith("kit/") || !used.Contains(Path.GetFileName(path))));
    }

    /// <summary>
    /// Shows one template and returns its faults as text. An exception becomes a fault of this
    /// path, so the caller goes on with the next template.
    /// </summary>
    private static List<string> Open(OffscreenGame game, TemplateStage stage, string path)
    {
        var needsCanvas = stage.Templates.Find(path)!.NeedsCanvas;
        var holder = needsCanvas ? new SceneObject("Holder", stage.Canvas, new RectTransform()) : new SceneObject("Holder");
        (holder.Transform as RectTransform)?.Stretch();
        // The holder stays inactive until the game's components are disabled below; activated
        // earlier, they could start running without a model.
        holder.SetActive(false);
        try
        {
            var view = stage.Show(path, holder);
            // Without a model the game's own components have nothing to run on; the layout doesn't need them.
            view.GetAllInChildren<Component>(includeInactive: true).FindAll(IsOfGame).ForEach(component => component.IsEnabled = false);
            view.SetActive(true);
            holder.SetActive(true);
            // Kit pieces are only opened, not measured. For the others SelectMany resizes and
            // measures one size after the other, and the spread finishes this before the finally
            // block destroys the view.
            return path.StartsWith("kit/") ? [] : [.. ScreenSizes.SelectMany(size => FindCutTexts(game, view, size).Select(text => $"{path} at {size}: '{text}' is cut"))];
        }
        catch (Exception fault)
        {
            return [$"{path}: {fault}"];
        }
        finally
        {
            // A frame runs while the view still stands, so what it logs there reaches the caller's
            // look at the log.
            game.Step();
            holder.Destroy();
        }
    }

    /// <summary>
    /// Goes by the assembly of the concrete type, so a class of the game that derives from an
    /// engine component is disabled too, while the engine's own layout components keep working.
    /// </summary>
    private static bool IsOfGame(Component component) => component.GetType().Assembly == typeof(ViewTemplates).Assembly;

    private static List<string> FindCutTexts(OffscreenGame game, SceneObject view, Vector2 size)
    {
        game.Resize(size);
        return [.. view.GetAllInChildren<TextLabel>().Where(label => label.Text != "" && IsCut(label)).Select(label => label.Text)];
    }

    // Single lines may be set smaller, but not for ever, and lines below each other need their height.
    private static bool IsCut(TextLabel label) =>
        label.Wraps ? label.PreferredHeight > label.Rect.Height + (label.FontSize / 4) : label.PreferredWidth * 0.6f > label.Rect.Width + 1;
}
