/*
 * Fights are played out by script while a late-update callback looks for drops in health. Watch
 * compares each member's health with the value kept from the frame before and looks for an
 * opponent whose clip is at its strike. CheckBlow then notes that blow and whatever is wrong with
 * it. The callback only collects, and the test asserts once the fight is over, so one run reports
 * all its faults together.
 */
using Client.Personages;
using Engine.Animation;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Sound;
using Harness;

namespace Client.Tests.Personages;

/// <summary>Watches real fights frame by frame: health drops when the clip strikes, within reach, with its number and a sound.</summary>
public sealed class BlowTests
{
    private const int Endless = 100_000;
    /// <summary>
    /// Added to the time of a "Shoot" event to get the moment of impact: a shot released at 0.4 is
    /// expected to land at 0.7.
    /// </summary>
    private const float ShotSeconds = 0.3f;

    /// <summary>
    /// Health by member as of the last frame. xUnit makes a new instance for each case, so nothing
    /// carries over between fights.
    /// </summary>
    private readonly Dictionary<AbstractPersonage, int> _health = [];
    private readonly SortedSet<string> _blows = new(StringComparer.Ordinal);
    private readonly List<string> _faults = [];

    [Theory]
    [InlineData(new[] { 1901, 1902, 1903 }, new[] { 2001, 2002, 2003 },
        "blade/attack blade/ultimate envelope_dog/attack folded_crab/attack guard/attack healer/ranged sootling/attack")]
    [InlineData(new[] { 1904, 1905, 1906 }, new[] { 2004, 2006, 2007 },
        "ashwing/gust shadow_player/familiar shadow_player/ranged shadow_player/ultimate ship_cook/attack ship_cook/familiar soot_heron/attack "
        + "soot_toad/tongue wing_thrower/familiar wing_thrower/ranged wing_thrower/ultimate")]
    [InlineData(new[] { 1907, 1908, 1909 }, new[] { 2005, 2009, 2011 },
        "bell_bearer/attack bell_bearer/familiar bell_bearer/ultimate cinder_cat/attack coal_mouse/attack kite_flier/ranged "
        + "needle_dancer/attack needle_dancer/familiar needle_dancer/ultimate soot_mole/attack")]
    [InlineData(new[] { 1901, 1902, 1903 }, new[] { 2101, 2008, 2012 },
        "doorkeeper/attack doorkeeper/third-knock false_lantern/flash pagehulk/attack pagehulk/landslide")]
    [InlineData(new[] { 1902, 1905 }, new[] { 2102, 2010 }, "snuffer/attack snuffer/cold-hand snuffer/quiet-night wick_keeper/ranged")]
    public void EveryBlowMeetsItsTargetAndLeavesNothingBehind(int[] team, int[] mobs, string expectedBlows)
    {
        using var arena = Figures.Sparring(team, Endless, mobs);
        var scene = Fighter.Members[0].Object.Scene;
        using var watching = arena.Game.Loop.OnLateUpdate(Watch);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        // Taken only once the first turn has come, so objects that belong to the fight itself are
        // not counted as left behind.
        var roots = scene.Roots.ToHashSet();

        arena.UseEveryAbility(baseAttacks: 3);
        // Gives the last blow's effects, numbers and movements time to end before the scene is
        // checked for leftovers.
        arena.Game.Run(6);

        Assert.Empty(_faults);
        // The first argument is the required subset: each listed blow must have landed, and
        // further ones are allowed.
        Assert.Superset(expectedBlows.Split(' ').ToHashSet(), _blows);
        Assert.Empty(scene.Roots.Except(roots));
        Assert.All(Fighter.Members, AssertAtRest);
    }

    private static void AssertAtRest(AbstractPersonage member)
    {
        // Effects of buffs still in force may stay, and so may "sparkle".
        var buffEffects = member.RequireModule<IBuffModule>().Buffs.Select(entry => entry.Buff.StaticData.OrvanId).Append("sparkle").ToHashSet();
        // A stopped effect still counts as a leftover unless its name starts with "fx-around";
        // those count only while they play.
        var effects = member.Object.GetAllInChildren<ParticleSystem>().Where(effect => effect.IsPlaying || !effect.Object.Name.StartsWith("fx-around"));
        Assert.Subset(buffEffects, effects.Select(effect => effect.Effect?.Shape.Name).ToHashSet());
        Assert.Equal((default, Shade.None), (member.View().ViewPosition, member.Figure().Shade));
        Assert.True(member.GetModule<IFamiliarModule>() is null or { IsChibi: true, IsActive: false }, $"The familiar of {member.Art()} has not shrunk");
    }

    private static bool IsStriking(AbstractPersonage member)
    {
        // Hit and Cast times stand before the shots, whatever their order in the clip, and only
        // the first entry is used. A clip with a Hit at 0.5 and a Shoot at 0.1 is therefore judged
        // at 0.5, and one without such events never strikes.
        var figure = member.Figure();
        var moments = figure.Clip!.Events;
        var times = moments.Where(moment => moment.Name is "Hit" or "Cast").Select(moment => moment.Time)
            .Concat(moments.Where(moment => moment.Name == "Shoot").Select(moment => moment.Time + ShotSeconds));
        return times.Take(1).Any(time => Math.Abs(figure.Time - time) < 0.05f);
    }

    private void Watch()
    {
        foreach (var target in Fighter.Members)
        {
            // No health module counts as 0. A member seen for the first time is compared with 0
            // too, so its starting health is not taken for a drop.
            var health = target.GetModule<IHealthModule>()?.CurrentHealth ?? 0;
            // The two type tests differ only for a unit against a foe, which keeps members of the
            // same side from being named as attacker. A drop with no striking opponent is passed
            // over.
            if (health < _health.GetValueOrDefault(target) && Fighter.Members.Find(one => one is AbstractUnit != target is AbstractUnit && IsStriking(one)) is { } attacker)
            {
                CheckBlow(attacker, target, _health[target] - health);
            }

            _health[target] = health;
        }
    }

    private void CheckBlow(AbstractPersonage attacker, AbstractPersonage target, int damage)
    {
        var clip = attacker.Figure().Clip!;
        var blow = $"{attacker.Art()}/{clip.Name}";
        _blows.Add(blow);
        var gap = attacker.RequireModule<IBattleModule>().AttackPoint!.Position.X - target.RequireModule<IBattleModule>().GettingHitPoint!.Position.X;
        // Only clips that lead to "back" bring the attacker to its target, so reach is measured
        // for them alone, and only along X.
        if (clip.Next == "back" && Math.Abs(gap) > 5)
        {
            _faults.Add($"{blow} misses {target.Art()} by {gap}");
        }

        // The label must show exactly what was lost in this frame: from 100 to 80 it has to read
        // "20".
        if (!target.Object.GetAllInChildren<TextLabel>().Exists(label => label.Text == $"{damage}"))
        {
            _faults.Add($"{blow} shows no {damage} on {target.Art()}");
        }

        if (target.Figure().Shade != Shade.Bright)
        {
            _faults.Add($"{blow} does not flash on {target.Art()}");
        }

        // Loops such as music do not count, nor does a sound that is already past 0.15, as it
        // belongs to something earlier.
        if (!attacker.Object.Scene.GetAll<AudioSource>().Exists(sound => sound is { IsPlaying: true, Loop: false, Position: < 0.15f }))
        {
            _faults.Add($"{blow} is silent");
        }
    }
}
