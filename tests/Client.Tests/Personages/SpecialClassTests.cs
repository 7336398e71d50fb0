/*
 * Each test brings a fight to a certain move, records positions or states frame by frame with
 * Sample, and then judges the recorded path. Start plays up to the first turn. From there a unit's
 * move is started with Use, while a foe's has to be awaited with WaitForClip, since the foe picks
 * its own moves. Sampling must begin right after that, because the flights last only a second or
 * two.
 */
using Client.Personages;
using Client.Scenes;
using Client.Tests.Battle;
using CoreGameplay;
using Engine.Graphics;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Personages.Figures;

namespace Client.Tests.Personages;

/// <summary>The characters that move in a way of their own, each in a real fight.</summary>
public sealed class SpecialClassTests
{
    private const int Endless = 100_000;

    [Theory]
    [InlineData(1904, "wing_thrower", AbilityType.UpgradeAttack, "great-wing", true)]
    [InlineData(1907, "needle_dancer", AbilityType.UpgradeAttack, "needle", true)]
    [InlineData(1906, "shadow_player", AbilityType.Ultimate, "dark-lamp", false)]
    public void AThrowArcsToTheMiddleOfTheFoes(int id, string art, AbilityType ability, string shot, bool returns)
    {
        using var arena = Start([id], Sootling, Sootling, Sootling);
        var unit = arena.Use(art, ability);
        var scene = unit.Object.Scene;
        var middle = IIC.Get<IEnemyControl>().Center;
        // Frames in which the shot is not shown give null, and OfType drops them, so the path runs
        // from the first visible frame to the last.
        var path = arena.Sample(1.4, () => scene.FindPuppet(shot)?.Transform.Position).OfType<System.Numerics.Vector3>().ToList();

        Assert.Equal(middle.X, path.Max(point => point.X), 60f);
        // The top of the path must be at least 30 above the higher of its two ends; a straight
        // line never rises above them.
        Assert.True(path.Max(point => point.Y) > Math.Max(path[0].Y, middle.Y) + 30, "It flew straight");
        // A returning shot ends near where it started, the other at the middle of the foes.
        Assert.Equal(returns ? path[0].X : middle.X, path[^1].X, 60f);
        Assert.Null(scene.FindPuppet(shot));
        // Only the shot that stays with the foes leaves an effect there.
        Assert.Equal(returns ? 0 : 1, scene.FindEffects("lights-out").Count);
    }

    [Fact]
    public void TheDoorkeepersKnockerFliesToTheTeamAndBack()
    {
        using var arena = Start([Arena.Blade, Arena.Guard, Arena.Healer], Doorkeeper);
        var master = WaitForClip(arena, "doorkeeper", "third-knock");
        var path = arena.Sample(1.3, () => master.Object.Scene.FindPuppet("knocker")?.Transform.Position.X).OfType<float>().ToList();

        // The team's centre is the leftmost point of the flight, hence the minimum.
        Assert.Equal(IIC.Get<IUnitsControl>().Center.X, path.Min(), 60f);
        Assert.Equal(path[0], path[^1], 60f);
    }

    [Fact]
    public void BrunasGooseRunsToTheFoeWhileSheStays()
    {
        using var arena = Start([1905], Sootling);
        var bruna = Find("ship_cook");
        var goose = bruna.Object.GetInChildren<AbstractFamiliar>()!.Transform;
        var home = goose.Position;
        arena.Use("ship_cook", AbilityType.UpgradeAttack);
        var samples = arena.Sample(2.4, () => (Goose: goose.Position.X, Bruna: bruna.View().ViewPosition.X));

        // The goose has to stop 50 to 200 short of the foe: with the foe at 600, its furthest
        // point lies between 400 and 550.
        Assert.InRange(Find("sootling").Transform.Position.X - samples.Max(sample => sample.Goose), 50, 200);
        // ViewPosition is 0 while she stands in her place, so any step of her own would show here.
        Assert.All(samples, sample => Assert.Equal(0, sample.Bruna));
        Assert.Equal(home, goose.Position);
    }

    [Fact]
    public void IlmasCraneLeavesReturnsFullSizeAndShrinksAgain()
    {
        using var arena = Start([Arena.Healer], Sootling);
        var familiar = arena.Use("healer", AbilityType.Ultimate).RequireModule<IFamiliarModule>();
        var forms = arena.Sample(3.6, () => (familiar.IsChibi, familiar.IsActive) switch
        {
            (false, false) => "gone",
            (false, true) => "full",
            (true, false) => "small",
            _ => "changing",
        });

        // Keeps a sample only where it differs from the one before, then starts at the first
        // "gone". The samples small, gone, gone, changing, full become gone, changing, full.
        Assert.Equal(["gone", "changing", "full", "changing", "small"], forms.Where((form, index) => index > 0 && form != forms[index - 1]).SkipWhile(form => form != "gone"));
    }

    [Fact]
    public void TildaGlowsInBattleExceptWhileSheActs()
    {
        using var arena = Sparring([1909], Endless, Sootling);
        var scene = Find("kite_flier").Object.Scene;
        Assert.Empty(scene.FindEffects("sparkle"));
        arena.Begin();
        arena.Fighter.WaitForTurn();
        var glow = Find("kite_flier").Object.GetAllInChildren<Engine.Animation.ParticleSystem>().Single(effect => effect.Effect?.Shape.Name == "sparkle");
        // The glow may start a little after the turn does, so it is awaited before the attack that
        // has to interrupt it.
        arena.Player.WaitUntil(() => glow.IsPlaying, "the glow");

        arena.Use("kite_flier", AbilityType.BaseAttack);
        arena.Game.Run(0.3);
        Assert.False(glow.IsPlaying);
        arena.Player.WaitUntil(() => glow.IsPlaying, "the glow after her attack", seconds: 1);
    }

    [Fact]
    public void ThePagehulkChargesOffTheLeftAndComesBackFromTheRight()
    {
        using var arena = Start([Arena.Blade], Pagehulk);
        var home = Find("pagehulk").Transform.Position;
        var hulk = WaitForClip(arena, "pagehulk", "landslide");
        var view = IIC.Get<IRuntimeDataStorage>().Get<Camera>().View;
        var path = arena.Sample(2.8, () => hulk.Transform.Position.X);

        var leftAt = path.FindIndex(x => x < view.Min.X);
        // The left edge must be crossed after the first sample and before the right one. FindIndex
        // gives -1 for an edge that is never crossed, which fails the check in either place.
        Assert.InRange(leftAt, 1, path.FindIndex(x => x > view.Max.X) - 1);
        Assert.Equal(home.X, path[^1], 0.1f);
    }

    [Theory]
    [InlineData(WickKeeper, false)]
    [InlineData(Snuffer, false)]
    [InlineData(Sootling, true)]
    public void SomeFoesEnterWhereTheyStand(int mob, bool runsIn)
    {
        using var arena = Start([Arena.Blade], mob);
        var foe = Arena.Mobs[0];
        var home = foe.Transform.Position;
        var hasArrived = false;
        // The entrance is started by hand, as Start has already played past the one that opens the
        // fight.
        arena.Game.Loop.Enter(() => foe.RequireModule<IMotionModule>().MoveToPosition(() => hasArrived = true));
        var path = arena.Sample(2.3, () => foe.Transform.Position);

        Assert.True(hasArrived);
        // A foe that runs in is seen away from its place in at least one frame; the others must
        // not leave it at all, yet still have to report their arrival.
        Assert.Equal(runsIn, path.Exists(point => point != home));
        Assert.Equal(home, path[^1]);
    }

    /// <summary>
    /// The caller owns the arena and has to dispose it. On return a unit is waiting for its order.
    /// </summary>
    private static Arena Start(int[] team, params int[] mobs)
    {
        var arena = Sparring(team, Endless, mobs);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        return arena;
    }

    /// <summary>Attacks at every turn until the foe begins that clip.</summary>
    private static AbstractPersonage WaitForClip(Arena arena, string art, string clip)
    {
        var foe = Find(art);
        // The limit turns a clip that never comes into a failure with a clear message instead of
        // an endless loop.
        for (var turn = 0; foe.Figure().Clip!.Name != clip; turn++)
        {
            Assert.True(turn < 20, $"{art} never plays '{clip}'");
            arena.Fighter.Strike(Fighter.Targets[0]);
            // After a strike either the team's turn comes again or the foe starts the clip, in
            // which case there may be no targets to wait for.
            arena.Player.WaitUntil(() => Fighter.Targets.Count > 0 || foe.Figure().Clip!.Name == clip, $"the next turn or '{clip}'");
        }

        return foe;
    }
}
