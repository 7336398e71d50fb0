using Client.Hud;
using RiziVuder.Logic.Static;

namespace Client.Tests.Hud;

public class HealthSegmentsTests
{
    [Theory]
    [InlineData(300, 150, 0, "1/1 0.5/0.5 0/0")]
    [InlineData(300, 250, -200, "0.5/1 0/1 0/0.5")]
    [InlineData(300, 150, 100, "1/1 0.5/1 0/0.5")]
    [InlineData(300, 150, -400, "0/1 0/0.5 0/0")]
    [InlineData(100, 100, 0, "1/1 1/1 1/1")]
    public void ThePreviewShowsBehindTheFront(int max, int current, int preview, string expected) =>
        Assert.Equal(expected, string.Join(' ', HealthSegments.Fills(3, max, current, preview).Select(fill => $"{fill.front}/{fill.back}")));

    [Theory]
    [InlineData(300, 5)]
    [InlineData(299, 3)]
    [InlineData(2, 2)]
    [InlineData(1, 1)]
    [InlineData(0, 1)]
    public void TheCountFollowsTheTableButNeverExceedsTheHealth(int max, int expected) =>
        Assert.Equal(expected, HealthSegments.Count([new Step(300, 5), new Step(1, 3)], max));

    private sealed record Step(int Hp, int Segments) : IHpSegment;
}
