/*
 * Fights two-wave battles in which a guest joins the team when the second wave arrives, and checks
 * how the guest acts, leaves, falls and is displayed. WithGuestInSecondWave builds the arena, and
 * FightFirstWave must run next, because the guest is not in the team before it returns. The tests
 * then strike the remaining foe until the guest is gone, or measure the health bars.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Client.Battle;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Engine.Canvas;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Battle.Arena;

namespace Client.Tests.Battle;

/// <summary>A guest who joins or leaves in the middle of a battle.</summary>
public class GuestTests
{
    private const int Guest = 1909, GuestAttack = 19091, Crab = 2002, Pinch = 20021, Sootling = 2001;

    /// <summary>
    /// Read anew on each access, so the loops below notice when the guest leaves.
    /// </summary>
    private static List<AbstractUnit> Team => IIC.Get<IUnitsControl>().CurrentTeam;

    [Theory]
    [InlineData(GuestAttack)]
    [InlineData(Pinch)]
    public void AGuestJoinsWithALaterWaveTakesTurnsAndLeavesInAnAbility(int dismissingAbility)
    {
        using var arena = WithGuestInSecondWave(design =>
        {
            var ability = design["abilities"]![$"{dismissingAbility}"]!;
            var dismiss = Impact(ImpactType.ImpAssistUnsummon);
            // The old impact is cloned because it still has a parent in the design, and a JsonNode
            // cannot have two. The dismissal is added to what the ability already does.
            ability["impact_unit"] = Script(ability["impact_unit"]!.DeepClone(), dismiss);
            design["mobs"]![$"{Crab}"]!["initiative"] = Number(200);
        });
        using var referee = new BattleReferee(arena.Player);
        FightFirstWave(arena);
        // Kept in a variable because the guest can no longer be found in the team after the
        // dismissal.
        var guest = Team.WithId(Guest)!;
        Assert.Equal(Guest, Arena.Battle.AssistUnit?.Id);

        var guestTurns = 0;
        while (Arena.Battle.AssistUnit != null)
        {
            // Must be counted before the strike, which ends the current turn.
            guestTurns += Arena.Battle.Initiative.Current.id == Guest ? 1 : 0;
            arena.Fighter.Strike(Mobs[0].Object);
            Assert.True(arena.Fighter.WaitForTurn());
        }

        Assert.NotEqual(0, guestTurns);
        Assert.True(guest.IsDestroyed);
        arena.AssertScreenShowsState();
        arena.Send(commands => commands.CheatEndBattle());
        Assert.False(arena.Fighter.WaitForTurn());
        Assert.Equal(Blade, Assert.Single(Team).GetId());
    }

    [Fact]
    public void AGuestThatFallsLeavesTheBattleToTheTeam()
    {
        using var arena = WithGuestInSecondWave(design =>
        {
            var ability = design["abilities"]![$"{GuestAttack}"]!;
            // The guest's own attack also carries the harm, so the guest has to act before the
            // team can shrink.
            ability["impact_unit"] = Script(ability["impact_unit"]!.DeepClone(), Hurt(10_000));
        });
        using var referee = new BattleReferee(arena.Player);
        FightFirstWave(arena);

        while (Team.Count > 1)
        {
            arena.Fighter.Strike(Mobs[0].Object);
            Assert.True(arena.Fighter.WaitForTurn());
        }

        arena.Send(commands => commands.CheatEndBattle());
        Assert.False(arena.Fighter.WaitForTurn());
        Assert.Equal(Blade, Assert.Single(Team).GetId());
        Assert.True(IIC.Get<IUnitsControl>().HasControl);
    }

    [Fact]
    public void TheBarsOfAGuestAndTheNextTravellerStandApart()
    {
        using var arena = WithGuestInSecondWave(_ => { }, [Blade, Guard]);
        FightFirstWave(arena);

        // The rightmost edge of one bar must lie left of the leftmost edge of the other, so even
        // touching bars fail.
        Assert.True(ListBarEdges(Guard).Max() < ListBarEdges(Guest).Min());

        static IEnumerable<float> ListBarEdges(int unit) =>
            from image in Team.WithId(unit)!.Object.GetInChildren<PersonageUIData>()!.Health.Container.Object.GetAllInChildren<Image>()
            from corner in new[] { image.Rect.Box.Min, image.Rect.Box.Max }
            select Vector2.Transform(corner, image.Rect.WorldMatrix).X;
    }

    private static Arena WithGuestInSecondWave(Action<JsonNode> changeDesign, int[]? team = null) => new(team ?? [Blade], design =>
    {
        // With 1 health the first foe falls to a single strike, while 3000 health and a strength
        // of 1 let the second wave last without endangering the team.
        design["mobs"]![$"{Sootling}"]!["hp_max"] = Number(1);
        design["mobs"]![$"{Crab}"]!["hp_max"] = Number(3000);
        design["mobs"]![$"{Crab}"]!["strength"] = Number(1);
        // Runs after the defaults, so a test can override them.
        changeDesign(design);
        var guest = new JsonObject { ["unit_id"] = Guest, ["stars"] = 3, ["level"] = 10, ["equipment_level"] = 1, ["assist"] = true };
        return [Attack(Mob(Sootling, 1), Mob(Crab, 1, wave: 2, onArrival: Impact(ImpactType.ImpUnitAdd, ("unit", guest))))];
    }, who: NamedPlayer.Beginner);

    /// <summary>
    /// Relies on the first foe falling to one strike. The second wait ends in the next wave, with
    /// the guest present.
    /// </summary>
    private static void FightFirstWave(Arena arena)
    {
        arena.Begin();
        arena.Fighter.WaitForTurn();
        arena.Fighter.Strike(Mobs[0].Object);
        arena.Fighter.WaitForTurn();
    }
}
