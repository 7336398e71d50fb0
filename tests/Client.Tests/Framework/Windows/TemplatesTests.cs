using System.Numerics;
using Client.Framework.Windows.States;
using Engine.Canvas;

namespace Client.Tests.Framework.Windows;

public class TemplatesTests
{
    [Theory]
    [InlineData("ru")]
    [InlineData("en")]
    public void EveryTemplateOpens(string language)
    {
        using var stage = new ViewStage(language);
        var paths = stage.Templates.Paths.ToList();
        Assert.NotEmpty(paths);

        foreach (var path in paths)
        {
            stage.Show(path).Destroy();
        }

        Assert.Empty(stage.Faults);
    }

    [Theory]
    [InlineData("ru")]
    [InlineData("en")]
    public void NoTextIsCutOnAnyScreen(string language)
    {
        using var stage = new ViewStage(language);
        var cut = new List<string>();
        foreach (var path in stage.Templates.Paths.Where(path => !path.StartsWith("kit/") && !path.StartsWith("scenes/")))
        {
            var view = stage.Show(path);
            foreach (var size in new Vector2[] { new(1280, 720), new(2560, 1080), new(1024, 768) })
            {
                stage.Loop.Screen.Size = size;
                stage.Run(1 / 60f);
                cut.AddRange(view.GetAllInChildren<TextLabel>().Where(IsCut).Select(label => $"{path} at {size}: {label.Text}"));
            }

            view.Destroy();
        }

        Assert.Empty(cut);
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
        Assert.True(rect.AnchoredPosition.Y < 0 && group.Alpha < 1 && seen.Count == 0);
        stage.Run(0.3f);
        Assert.Equal((Vector2.Zero, 1, Vector3.One), (rect.AnchoredPosition, group.Alpha, rect.LocalScale));

        stage.Executor.Execute(motion.HideTransition()!, () => seen.Add("hidden"));
        stage.Run(0.2f);
        Assert.Equal(0, group.Alpha);
        Assert.Equal(["shown", "hidden"], seen);
    }

    [Fact]
    public void TheKitLooksAsKept()
    {
        using var stage = new ViewStage();
        stage.Loop.Screen.Size = new Vector2(1280, 720);
        var view = stage.Show("gallery-window");
        stage.Run(0.5f);

        // Portraits change with each stroke of an artist.
        view.GetAllInChildren<Image>().FindAll(image => image.Picture?.Name.EndsWith("_portrait") == true).ForEach(image => image.IsEnabled = false);
        using var drawn = stage.Draw();
        KeptPicture.Compare("gallery", drawn);
    }

    // Single lines may be set smaller, but not for ever, and lines below each other need their height.
    private static bool IsCut(TextLabel label) =>
        label.Wraps ? label.PreferredHeight > label.Rect.Height + (label.FontSize / 4) : label.PreferredWidth * 0.6f > label.Rect.Width + 1;
}
