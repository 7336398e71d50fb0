using Engine.Canvas;

namespace Engine.Tests.Canvas;

public class BarTests
{
    [Fact]
    public void ABarShowsTheLostAmountBriefly()
    {
        using var stage = new CanvasStage();
        var bar = stage.Show("<area size=\"100 20\"><Bar fill=\"#life\" lost=\"#lost\" value=\"0.8\"/><image id=\"lost\"/><image id=\"life\"/></area>").Get<Bar>()!;
        Assert.Equal((0.8f, 0.8f), (bar.Fill!.FillAmount, bar.Lost!.FillAmount));

        bar.Value = 0.2f;
        stage.Loop.Advance(0.1);
        Assert.InRange(bar.Fill.FillAmount, 0.21f, 0.6f);
        stage.Loop.Advance(0.2);
        stage.Loop.Advance(0.2);
        Assert.Equal((0.2f, 0.8f), (bar.Fill.FillAmount, bar.Lost.FillAmount));

        for (var frame = 0; frame < 10; frame++)
        {
            stage.Loop.Advance(0.1);
        }

        Assert.Equal((0.2f, 0.2f), (bar.Fill.FillAmount, bar.Lost.FillAmount));

        bar.Value = 1;
        bar.Object.SetActive(false);
        Assert.Equal(1, bar.Fill.FillAmount);
    }
}
