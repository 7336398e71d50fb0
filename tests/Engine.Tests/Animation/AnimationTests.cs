using Engine.Animation;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Tests.Animation;

public sealed class AnimationTests : IDisposable
{
    private const string Clips = """
        clip idle 1 loop
          body  turn  0:0 0.5:10/line 1:0/line
        clip shut 1 loop
        clip walk 1 loop speed 100
          at 0.5 PlayAudio|step
        clip attack 0.4 then back
          at 0.1 StartMove
          at 0.1 Hit
          body  x,y   0.1:20 0.4:0
        clip back 0.3
        clip death 0.5 stays
        clip attack           # only another turn
          body  turn  0.2:90
        """;

    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void ClipsInterpolateBetweenKeys()
    {
        var clips = new ClipReader().Read(Clips).Clips;

        Assert.Equal(["idle", "shut", "walk", "attack", "back", "death"], clips.Keys);
        Assert.Equal([0f, 5f, 10f, 5f, 0f, 5f], new[] { 0, 0.25f, 0.5f, 0.75f, 1, 7.25f }.Select(time => MathF.Round(clips["idle"].At("body", time).Turn, 3)));
        var attack = clips["attack"];
        Assert.Equal((10f, 20f, 0f), (MathF.Round(attack.At("body", 0.05f).X, 3), attack.At("body", 0.1f).Y, attack.At("body", 9).Y));
        Assert.Equal(90, attack.At("body", 0.3f).Turn);
        Assert.Equal(("back", 10), (attack.Next, attack.Events[0].Frame));
    }

    [Theory]
    [InlineData("clip", 1, "clip name seconds")]
    [InlineData("body turn 0:1", 1, "must come after a 'clip' line")]
    [InlineData("clip a 1\n\nbody spin 0:1", 3, "unknown channel 'spin'")]
    [InlineData("clip a 1\nbody x 0:1 0.5:2/fast", 2, "unknown ease 'fast'")]
    [InlineData("clip a 1\nbody x 0.5:1 0.2:2", 2, "out of order")]
    [InlineData("clip a 1\nbody x 2:1", 2, "after the end")]
    [InlineData("clip never", 1, "needs a duration")]
    public void ClipFileErrorsAreReported(string text, int line, string fault)
    {
        var faults = new List<(int Line, string Text)>();
        new ClipReader((at, what) => faults.Add((at, what))).Read(text);

        var found = Assert.Single(faults);
        Assert.Equal(line, found.Line);
        Assert.Contains(fault, found.Text);
    }

    [Fact]
    public void TheAnimatorFollowsItsParameters()
    {
        var animator = Figure();
        Advance(0.1);
        Assert.Equal("idle", animator.Tag);

        animator.SetBool("walk", true);
        Advance(0.1);
        Assert.Equal("walk", animator.Tag);
        animator.SetFloat(Animator.StateParameter, 1);
        animator.SetBool("walk", false);
        Advance(0.1);
        Assert.Equal("shut", animator.Tag);

        animator.SetTrigger("attack");
        Advance(0.12);
        // The trigger waits for the attack and the return to finish.
        animator.SetTrigger("death");
        Assert.Equal("attack", animator.Tag);
        Advance(0.34);
        Assert.Equal("back", animator.Tag);
        Assert.True(animator.IsTriggerSet("death"));
        Advance(0.34);
        Assert.Equal("death", animator.Tag);
        Assert.False(animator.IsTriggerSet("death"));
        Advance(0.6);
        Assert.Equal("", animator.Tag);

        // A looping clip also ends after one pass when a trigger started it.
        animator.SetTrigger("walk");
        Advance(0.9);
        Assert.Equal("walk", animator.Tag);
        Advance(0.2);
        Assert.Equal("shut", animator.Tag);

        animator.Play("idle");
        Assert.Equal("idle", animator.Tag);
    }

    [Fact]
    public void ATimelineRunsItsCuesInTime()
    {
        var happened = new List<string>();
        var timeline = new SceneObject("Scene").Add(new Timeline { Duration = 1 });
        foreach (var at in new[] { 0.5f, 0, 0.52f })
        {
            var cue = new Cue { At = at };
            cue.Do.Add(() => happened.Add($"{at}"));
            timeline.Cues.Add(cue);
        }

        timeline.Stopped.Add(() => happened.Add("end"));
        timeline.Play();
        Assert.Equal(["0"], happened);
        Advance(0.6);
        Assert.Equal(["0", "0.5", "0.52"], happened);
        Advance(0.5);
        Assert.Equal(("end", false), (happened[^1], timeline.IsPlaying));
    }

    [Fact]
    public void ParticlesPlayAndStopTogether()
    {
        var root = new SceneObject("Fire").Add(new ParticleSystem { PlaysAtOnce = false, Duration = 0.5f });
        var below = new SceneObject("Sparks", root.Object).Add(new ParticleSystem { PlaysAtOnce = false, IsLooping = true });

        root.Play();
        Advance(0.4);
        Assert.Equal((true, true), (root.IsPlaying, below.IsPlaying));
        Advance(0.2);
        Assert.Equal((false, true), (root.IsPlaying, below.IsPlaying));
        root.Stop(withChildren: true, clear: true);
        Assert.False(below.IsPlaying);
    }

    [Theory]
    [InlineData(-1, 2)]
    [InlineData(0, 2)]
    [InlineData(0.5, 2.75)]
    [InlineData(1, 3)]
    [InlineData(4, 3)]
    public void CurvesFollowTheirSlopes(float time, float value) =>
        Assert.Equal(value, new Curve(new CurveKey(0, 2, 0, 2), new CurveKey(1, 3, 0, 0)).Evaluate(time), 0.0001f);

    private static Animator Figure()
    {
        var shape = new PuppetShape("test", 1, new SKRect(-50, -100, 50, 0), default, default, default, ["idle", "shut"], null, [new PuppetPart("body", -1, default, default, 0, 0, -1, -1)]);
        var one = new SceneObject("Figure");
        one.Add(new PuppetRenderer { Puppet = new Puppet(shape, [], new ClipReader().Read(Clips).Clips) });
        return one.Add<Animator>();
    }

    private void Advance(double seconds)
    {
        for (var frame = 0; frame < Math.Round(seconds * 100); frame++)
        {
            _loop.Advance(0.01);
        }
    }
}
