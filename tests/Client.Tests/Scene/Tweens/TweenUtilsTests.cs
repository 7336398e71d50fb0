using System.Numerics;
using Client.Scenes;
using SkiaSharp;

namespace Client.Tests.Scenes;

public sealed class TweenUtilsTests : IDisposable
{
    private readonly BareScene _scene = new();
    private readonly List<float> _values = [];

    [Theory]
    [InlineData(0.45f, 1, new[] { 2f, 4, 6, 8, 9 })]
    [InlineData(0.45f, 2, new[] { 4f, 8, 9 })]
    [InlineData(0.05f, 1, new[] { 9f })]
    [InlineData(0f, 1, new float[0])]
    public void ATweenFollowsGameTimeAndEndsOnItsTarget(float seconds, float timeScale, float[] expected)
    {
        _scene.Loop.Time.Scale = timeScale;
        var tween = _scene.Loop.Start(TweenUtils.Float(0, 9, seconds, Record));
        Assert.Empty(_values);
        _scene.Step(8);

        Assert.Equal(expected, _values);
        Assert.True(tween.IsFinished);
    }

    [Theory]
    [InlineData(1, new[] { 4f, 8, 10, 6, 2, 0 })]
    [InlineData(-1, new[] { 0f, 4, 8, 10 })]
    public void APingPongEndsAfterItsRoundTrip(int direction, float[] expected)
    {
        _scene.Step();
        _scene.Loop.Start(TweenUtils.FloatPingPong(0, 10, 0.25f, direction, 1, Record));
        _scene.Step(10);

        Assert.Equal(expected, _values);
    }

    [Fact]
    public void AwaitableTweensCompleteOrCarryTheCallbacksException()
    {
        var color = SKColors.Empty;
        Task fade = null!, failing = null!;
        _scene.Loop.Enter(() =>
        {
            fade = TweenUtils.ChangeColorAsync(SKColors.Black, SKColors.Coral, 0.25f, value => color = value);
            failing = TweenUtils.MoveAsync(Vector3.Zero, Vector3.One, 1, (_, _) => throw new InvalidOperationException());
        });
        _scene.Step(8);

        Assert.True(fade.IsCompletedSuccessfully);
        Assert.Equal(SKColors.Coral, color);
        Assert.IsType<InvalidOperationException>(failing.Exception?.InnerException);
    }

    [Theory]
    [InlineData(900, 120, 0.4f)]
    [InlineData(-900, 120, 2.7f)]
    public void AThrowStartsAtItsHeightAndPassesThroughTheTarget(float x, float y, float angle)
    {
        var speed = TweenUtils.GetBallisticThrowSpeed(new Vector3(x, y, 0), angle, 100);

        Assert.Equal(100, TweenUtils.GetBallisticThrowPosition(0, speed, angle, 100).Y);
        Assert.Equal(y, TweenUtils.GetBallisticThrowPosition(x, speed, angle, 100).Y, 0.01f);
        Assert.True(TweenUtils.GetBallisticThrowPosition(x / 2, speed, angle, 100).Y > y);
    }

    public void Dispose() => _scene.Dispose();

    private void Record(float value) => _values.Add(MathF.Round(value, 2));
}
