/*
 * Visits the collection and the windows of each traveller's hub. VisitWindows takes one traveller
 * through the full set, Others takes the rest through a shorter one, and two more routes show the
 * hub early on and in special states. Grow sets a unit to a chosen level and star count before the
 * start, and OpenHub then opens its card from the list. The list has to be open for that, so a
 * route goes back to it before the next traveller.
 */
using System.Text.Json.Nodes;
using Client.Screens.Meta;
using RiziVuder.Data;
using RiziVuder.Logic.State;

namespace Harness.Tours;

/// <summary>The collection, and every window of the hub for the smallest and the largest traveller.</summary>
internal static class TravellerStops
{
    private const int Vetta = 1901;
    private const int Goran = 1902;
    private const int Ilma = 1903;
    private const int Pello = 1908, Tilda = 1909;
    /// <summary>
    /// An item id for SetItemValue, while Coins and Ink below are scorer ids for SetScorerValue.
    /// </summary>
    private const int Copper = 4012;
    private const int Coins = 5001;
    private const int Ink = 5002;

    [TourRoute]
    public static void Smallest(Tour tour) => VisitWindows(tour, Tilda, "tilda");

    [TourRoute]
    public static void Largest(Tour tour) => VisitWindows(tour, Goran, "goran");

    // Figures and texts differ most in these windows.
    [TourRoute]
    public static void Others(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late));
        player.Click("travellers");
        // Tilda and Goran are left out because they have routes of their own, which visit these
        // windows too.
        foreach (var unit in player.Game.Logic.Static.UnitsStatic.Units.Values.Where(unit => unit.Id is not (Tilda or Goran)))
        {
            OpenHub(tour, unit.Id, $"{unit.OrvanId}-hub");
            tour.Visit($"{unit.OrvanId}-abilities", "ability-tile/button");
            tour.Visit($"{unit.OrvanId}-history", "history/round");
            tour.Visit($"{unit.OrvanId}-show", "closer/round", wayOut: "back");
            tour.Leave("back");
        }
    }

    [TourRoute]
    public static void FirstEvening(Tour tour)
    {
        tour.Start(new(NamedPlayer.Beginner));
        tour.Visit("list-first-evening", "travellers", wayOut: null);
        OpenHub(tour, Vetta, "hub-first-evening");
        tour.Visit("perks-restricted", "perk-tile/button");
        tour.Visit("material-sources", "boots/empty");
    }

    [TourRoute]
    public static void OtherStates(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late)
        {
            PrepareDesign = design => Array.ForEach([Goran, Ilma], id => design["units"]![$"{id}"]!["missions"] = StoryMissions(design)),
            PrepareState = game =>
            {
                game.Rules.PlayerAccessor.State.Level = 20;
                // Level 0 and no stars make a traveller who has not joined. Tilda and Pello get
                // the same figures, so the difference between their hub stops does not come from
                // here.
                Grow(game.Rules.UnitsAccessor.FindUnit(Tilda)!, level: 0, stars: 0, shards: 3);
                Grow(game.Rules.UnitsAccessor.FindUnit(Pello)!, level: 0, stars: 0, shards: 3);
                // StoryMissions gives Goran and Ilma two missions each. A counter of 1 leaves Ilma
                // in the middle of them, and a counter of 2 on the next line puts Goran past both.
                Grow(game.Rules.UnitsAccessor.FindUnit(Ilma)!, level: 6, stars: 2, shards: 40).MissionCounter = 1;
                Grow(game.Rules.UnitsAccessor.FindUnit(Goran)!, level: 20, stars: 5, shards: 0).MissionCounter = 2;
                // Without coins, the level that the stepper is dragged to further down cannot be
                // paid, as "level-too-dear" needs.
                game.Send(commands => commands.SetScorerValue(Coins, 0));
            },
        });
        tour.Visit("list", "travellers", wayOut: null);
        OpenHub(tour, Pello, "hub-joins-later");
        tour.Leave("back");
        OpenHub(tour, Tilda, "hub-not-joined");
        tour.Visit("shard-sources", "units_find_shards");
        tour.Leave("back");
        OpenHub(tour, Ilma, "hub-story-mission");
        tour.Visit("history-running", "history/round");
        player.Click("raise");
        // Drags the knob 900 to the right, to ask for many levels at once. The raise window is
        // still open afterwards and is left by the Leave after the stop.
        player.Drag("stepper/knob", new(900, 0));
        tour.Stop("level-too-dear");
        tour.Leave();
        tour.Leave("back");
        OpenHub(tour, Goran, "hub-top");
        tour.Visit("history-complete", "history/round");
        tour.Visit("level-top", "raise");
        tour.Visit("abilities-top", "ability-tile/button");
        tour.Visit("perks-top", "perk-tile/button");
    }

    /// <summary>
    /// Prepares one traveller with enough shards, money and material for the upgrades below, then
    /// walks through the windows. The order counts, because the claim, the new star and the new
    /// equipment change the traveller for the stops after them.
    /// </summary>
    private static void VisitWindows(Tour tour, int unitId, string name)
    {
        var player = tour.Start(new(NamedPlayer.Late)
        {
            PrepareState = game =>
            {
                var unit = Grow(game.Rules.UnitsAccessor.FindUnit(unitId)!, level: 7, stars: 2, shards: 45);
                var tasks = game.Rules.TaskAccessor;
                // Tasks of this traveller that the late player has already finished are opened
                // again, so that there is something to claim. The list is made first because
                // ForEach belongs to List.
                tasks.Static.Tasks.Values.Where(task => task.UnitId == unitId).ToList().ForEach(task => tasks.State.Tasks[task.Id].Complete = false);
                // First throws if the traveller has no task of type Mission, so the route works
                // only for units that have one. The counter of that task is then set to 10.
                var levelCounter = tasks.Static.Tasks.Values.First(task => task.UnitId == unitId && task.Type == TaskType.Mission).ScorerId;
                game.Send(commands => commands.SetScorerValue(levelCounter, 10));
                game.Send(commands => commands.SetScorerValue(Coins, 9990));
                game.Send(commands => commands.SetScorerValue(Ink, 990));
                game.Send(commands => commands.SetItemValue(Copper, 3));
            },
        });
        player.Click("travellers");
        player.Click(player.Game.Logic.Static.UnitsStatic.Units[unitId].Title!);
        player.Click("tool/empty");
        tour.Stop($"{name}-hub");
        tour.Visit($"{name}-stats", "all-stats");
        tour.Visit($"{name}-familiar", "friend");
        tour.Visit($"{name}-history", "history/round");
        tour.Visit($"{name}-world", "class");
        tour.Visit($"{name}-show", "closer/round", wayOut: "back");
        tour.Visit($"{name}-perks", "perk-tile/button");

        // The raise window stays open here, so the next visit clicks plus in the same window and
        // shows it with the level moved.
        tour.Visit($"{name}-level-unmoved", "raise", wayOut: null);
        tour.Visit($"{name}-level", "stepper/plus");
        player.Click("ability-tile/button");
        tour.Visit($"{name}-abilities", "base/plus", wayOut: null);
        tour.Visit($"{name}-ability-info", "familiar/head");
        tour.Visit($"{name}-passive-info", "passive/head");
        // Closes the abilities, which "base/plus" left open, so that the missions button of the
        // hub can be clicked.
        tour.Leave();

        player.Click("missions");
        tour.Visit($"{name}-missions", "claim");
        // Comes after the claim and before the equipment. Lighting the star opens a window with a
        // close button of its own, which is why the way out is named.
        tour.Visit($"{name}-new-star", "units_light_star", wayOut: "units_new_star_close");
        player.Click("charm/empty");
        tour.Visit($"{name}-hub-full-suitcase", "boots/empty", wayOut: null);
        tour.Visit($"{name}-new-equipment", "gear/pay", wayOut: "units_new_equipment_close");
        tour.Visit<NewUnitDialogModel>($"{name}-joins", model => model.SetData(unitId));
    }

    /// <summary>
    /// Finds the card by the unit's title in the static data, so it needs the list on screen and
    /// works in the language of the tour. The hub stays open, and the caller has to leave it.
    /// </summary>
    private static void OpenHub(Tour tour, int unitId, string stop) =>
        tour.Visit(stop, tour.Player.Game.Logic.Static.UnitsStatic.Units[unitId].Title!, wayOut: null);

    /// <summary>Puts abilities, perks and equipment in step with a level and a star count.</summary>
    private static IUnitData Grow(IUnitData unit, int level, int stars, int shards)
    {
        unit.Level = level;
        unit.Stars = unit.EquipmentStars = stars;
        unit.Shards = shards;
        unit.Exp = 0;
        unit.Equipment.Clear();
        // At five stars the two attacks stand at the full level, otherwise at half of it, rounded
        // down. Level 7 with 2 stars gives 3 for both and 7 for the ultimate, while level 20 with
        // 5 stars gives 20 for all three.
        unit.Abilities[AbilityType.BaseAttack] = unit.Abilities[AbilityType.UpgradeAttack] = stars == 5 ? level : level / 2;
        unit.Abilities[AbilityType.Ultimate] = level;
        // The keys are copied to a list first because the loop writes to the same collection.
        // Below five stars the perks get 1, 2, 3 and so on in the order of their keys, at five
        // stars each gets 2.
        foreach (var (index, perk) in unit.PerkStars.Select(perk => perk.Key).ToList().Index())
        {
            unit.PerkStars[perk] = stars == 5 ? 2 : index + 1;
        }

        // Hands back the same unit, so that a caller can go on to set MissionCounter in one
        // statement.
        return unit;
    }

    // No traveller has story missions yet. The stages' descriptions stand in for theirs, in the tour's language.
    private static JsonObject StoryMissions(JsonNode design) => new(((int[])[111, 121]).Select((stage, number) => KeyValuePair.Create<string, JsonNode?>(
        $"{number}",
        new JsonObject { ["number"] = number, ["stage_id"] = stage, ["description"] = design["stages"]![$"{stage}"]!["description"]?.DeepClone() })));
}
