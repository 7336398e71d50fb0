using System.Numerics;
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
    [InlineData("ru", 1280, 720)]
    [InlineData("en", 1920, 1080)]
    [InlineData("ru", 2560, 1080)]
    [InlineData("ru", 1024, 768)]
    public void TheKitLooksAsKept(string language, int width, int height)
    {
        using var stage = new ViewStage(language);
        stage.Loop.Screen.Size = new Vector2(width, height);
        var view = stage.Show("gallery-window");
        stage.Run(0.5f);

        foreach (var label in view.GetAllInChildren<TextLabel>())
        {
            Assert.True(label.PreferredHeight <= label.Rect.Height + 8, $"'{label.Text}' is cut");
        }

        // Portraits change with each stroke of an artist.
        view.GetAllInChildren<Image>().FindAll(image => image.Picture?.Name.EndsWith("_portrait") == true).ForEach(image => image.IsEnabled = false);
        using var drawn = stage.Draw();
        if (width == 1280)
        {
            KeptPicture.Compare("gallery", drawn);
        }
    }
}
