using RiziVuder.Logic;
using RiziVuder.Logic.State;

namespace Harness;

/// <summary>
/// Does what a careful player does between runs, by pointer: claims tasks, opens chests, makes wishes, and improves the team. Gems buy
/// stamps and ink; coins go to the team first.
/// </summary>
internal sealed class Spender(TestPlayer player, Navigator navigator)
{
    private const int LowInk = 20;

    private IClientLogicContext Logic => player.Game.Logic;

    /// <param name="ranked">All travellers, the team first.</param>
    public void Spend(List<IUnitDataClient> ranked)
    {
        foreach (var board in (string[])["first-steps", "daily-tasks", "awards"])
        {
            navigator.Visit(board, () => Navigator.Repeat(() => navigator.TryClick("claim")));
        }

        navigator.Visit("shop", Shop);
        navigator.Visit("wishes", MakeWishes);
        navigator.Visit("travellers", () =>
        {
            // The least trained first, so that the money is spread over the team.
            var team = ranked.Take(TeamPicker.TeamSize).OrderBy(unit => unit.Abilities.Values.Sum()).ToList();
            foreach (var unit in team.Union(ranked))
            {
                VisitHub(unit, team.Contains(unit));
            }
        });
    }

    private long Count(string money) =>
        Logic.State.ScorersState.Values.GetValueOrDefault(Logic.Static.ScorerStatic.Moneys.Values.First(one => one.IconId == money).ScorerId);

    private void Shop()
    {
        // The shop opens at the chests while one of them waits.
        navigator.TryClick("Marfa’s Counter");
        if (Count("ink") < LowInk)
        {
            navigator.TryPay("niche-good/price");
        }

        navigator.TryClick("The Glass Shelf");
        Navigator.Repeat(() => navigator.TryPay("glass-good/price"));
        navigator.TryClick("shop_chests");
        Navigator.Repeat(() => navigator.TryClick("chest_open"));
        navigator.TryClick("chest_unlock");
    }

    private void MakeWishes()
    {
        Navigator.Repeat(() => navigator.TryClick("wish_make"));
        Navigator.Repeat(() => Count("stamp") > 0 && navigator.TryClick("once"));
    }

    // Errands and stars cost nothing, so the travellers outside the team get them too.
    private void VisitHub(IUnitDataClient unit, bool isInTeam)
    {
        var name = Logic.Static.UnitsStatic.Units[unit.Id].Title!;
        player.ScrollTo(name);
        player.Click(name);
        player.PointOf("next");
        if (player.Sees("missions/badge"))
        {
            Open("missions", () => Navigator.Repeat(ClaimErrand));
        }

        navigator.TryClick("units_light_star");
        if (isInTeam)
        {
            Improve(unit);
        }

        player.Click("back");
        player.Wait(0.6);
    }

    // The next errand's card appears only after the claimed one has faded.
    private bool ClaimErrand()
    {
        var isClaimed = navigator.TryClick("claim");
        player.Wait(1);
        return isClaimed;
    }

    private void Improve(IUnitDataClient unit)
    {
        foreach (var slot in (string[])["tool", "charm", "boots"])
        {
            navigator.TryPay(slot + "/empty");
        }

        navigator.TryPay("gear/pay");
        if (unit.Level.Value < Logic.State.PlayerState.Level.Value)
        {
            Open("raise", () => Navigator.Repeat(() => navigator.TryClick("stepper/plus") && navigator.TryPay("pay")));
        }

        if (unit.Stars.Value > 1 && unit.PerkStars.Values.All(stars => stars == 1))
        {
            Open("perk-tile/button", () => navigator.TryPay("pay"));
        }

        // One step each, or the first traveller's first ability would use up all the ink.
        Open("ability-tile/button", () =>
        {
            foreach (var card in (string[])["familiar", "base", "ultimate"])
            {
                if (navigator.TryClick(card + "/plus"))
                {
                    navigator.TryPay(card + "/pay");
                }
            }
        });
    }

    private void Open(string button, Action act)
    {
        if (navigator.TryClick(button))
        {
            player.PointOf("close");
            act();
            navigator.CloseDialogs();
        }
    }
}
