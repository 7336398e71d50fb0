using Client.Hud;
using Engine.Canvas;

namespace Client.Tests.Hud;

public class TextStyleTests
{
    [Theory]
    [InlineData("Level {0}", "5", "Level 5")]
    [InlineData("Level {0}", "", "Level {0}")]
    [InlineData(null, "5", "5")]
    [InlineData(null, "", null)]
    public void AMissingFormatOrTextNeverLeavesALabelEmpty(string? format, string text, string? expected)
    {
        using var label = new TextLabel();
        UIController.SetTextWithStyle(label, text, (format, null));
        Assert.Equal(expected ?? UIController.GetDefaultText(), label.Text);
    }
}
