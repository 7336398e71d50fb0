using System.Numerics;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Harness;

/// <summary>
/// Plays the whole game by pointer: stages, talks and lessons, and between runs the tasks, wishes, shop and upgrades.
/// It reads the state to decide what to do next but never sends a command.
/// </summary>
public sealed class StoryPlayer(TestPlayer player)
{
    private const double PollSeconds = 0.25;
    private const int MostPolls = 400;
    private const int MostRepeats = 20;
    private const int AllStars = 3;

    /// <summary>Controls that move a lesson, a talk or an announcement on.</summary>
    private static readonly string[] Prompts =
        ["lesson-control", "lesson-anywhere", "talk", "hello", "thanks", "thank_you", "units_new_star_close", "units_new_equipment_close"];

    /// <summary>The playable stages, in the order of the story.</summary>
    public IEnumerable<IStage> Stages => Logic.Static.ExplorerStatic.Stages.Values
        .Where(stage => stage is { ComingSoon: false, PlotChapter: > 0 }).OrderBy(stage => stage.PlotChapter);

    /// <summary>The first stage that is not won yet; null when the story is over.</summary>
    public IStage? NextStage => Stages.FirstOrDefault(stage => !HasWon(stage));

    private IClientLogicContext Logic => player.Game.Logic;

    private bool IsInHall => player.Game.Services.Resolve<IGuiService>().Logic.CurrentPersistentId == typeof(LobbyModel) && player.CanClick("set-out");

    public bool HasWon(IStage stage) => Count(stage, "goal") > 0;

    public int CountStars(IStage stage) => HardCodeIds.ScorerStars.Skip(1).Count(label => Count(stage, label) > 0);

    public int CountTries(IStage stage) => Logic.State.ExplorerState.Stages[stage.Id].DailyNumber.Value;

    /// <summary>Plays the two stages that begin by themselves, and follows the hall's first lessons.</summary>
    public void PlayOpening()
    {
        foreach (var stage in Stages.Where(stage => !stage.Repeatable))
        {
            Walk(stage, explores: false);
        }

        ReturnToHall();
    }

    /// <summary>Goes from the hall to a stage, plays one run, and comes back.</summary>
    public void Play(IStage stage, bool explores = false)
    {
        Select(stage);
        player.Click("go");
        player.Click("set_out");
        Walk(stage, explores);
        ReturnToHall();
    }

    /// <summary>Returns to the stages already won: searches those that lack a star, and spends the tries of the others on quick runs.</summary>
    public void Revisit()
    {
        foreach (var stage in Stages.Where(stage => stage.Repeatable && HasWon(stage)))
        {
            if (CountStars(stage) < AllStars && CountTries(stage) > 0)
            {
                Play(stage, explores: true);
            }

            if (CountStars(stage) == AllStars && CountTries(stage) > 0)
            {
                RunQuickly(stage);
            }
        }
    }

    /// <summary>Collects what is ready and spends it on the team.</summary>
    public void Spend()
    {
        foreach (var board in (string[])["first-steps", "daily-tasks", "awards"])
        {
            Visit(board, () => Repeat(() => TryClick("claim")));
        }

        Visit("wishes", () => Repeat(() => TryClick("wish_make")));
        Visit("travellers", ImproveTeam);
    }

    /// <summary>Opens the chests that are ready, unlocks the next one, and tries to buy the first good on the counter.</summary>
    public void Shop() => Visit("shop", () =>
    {
        TryPay("niche-good/price");
        TryClick("shop_chests");
        Repeat(() => TryClick("chest_open"));
        TryClick("chest_unlock");
    });

    /// <summary>Lets the night pass with the hall open.</summary>
    public void Sleep()
    {
        player.Game.Clock.AdvanceToMidnight();
        player.Game.Clock.Advance(TimeSpan.FromHours(9));
        player.Wait(1.5);
        ReturnToHall();
    }

    /// <summary>Answers prompts and closes windows until the hall has been free for a second.</summary>
    public void ReturnToHall()
    {
        for (int poll = 0, calm = 0; calm < 4; poll++)
        {
            if (poll == MostPolls)
            {
                throw player.Game.Fail("The hall cannot be reached");
            }

            player.Wait(PollSeconds);
            calm = IsInHall ? calm + 1 : 0;
            if (calm == 0)
            {
                PressAny([.. Prompts, "close", "back"]);
            }
        }
    }

    private static void Repeat(Func<bool> step)
    {
        var count = 0;
        while (count < MostRepeats && step())
        {
            count++;
        }
    }

    private long Count(IStage stage, string label) => Logic.State.ExplorerState.Stages.TryGetValue(stage.Id, out var state)
        ? state.Values.GetValueOrDefault(Logic.Static.ScorerStatic.Scorers.Values.First(scorer => scorer.Label == label).Id)
        : 0;

    private void RunQuickly(IStage stage)
    {
        Select(stage);
        player.Click("quick");
        player.Click($"Runs: {CountTries(stage)}");
        player.WaitUntil(() => CountTries(stage) == 0, "the quick runs");
        ReturnToHall();
    }

    private void Select(IStage stage)
    {
        player.Click("The Map");
        player.Click(Logic.Static.ExplorerStatic.Zones[stage.ZoneId].OrvanId == HardCodeIds.TutorialZone ? "temples" : "harbour");
        player.WaitUntil(() => player.Sees("postcard") || player.CanClick("download"), "the zone or its download");
        if (player.CanClick("download"))
        {
            player.Click("download");
            player.WaitFor("postcard", seconds: 120);
        }

        PassPrompts();
        player.ScrollTo(stage.OrvanId!);
        player.Click(stage.OrvanId!);
    }

    private void Walk(IStage stage, bool explores)
    {
        var explorer = Logic.State.ExplorerState;
        for (var poll = 0; !explorer.IsRun.Value || explorer.StageId.Value != stage.Id; poll++)
        {
            if (poll == MostPolls)
            {
                throw player.Game.Fail($"The run on '{stage.OrvanId}' does not begin");
            }

            PressAny(Prompts);
            player.Wait(PollSeconds);
        }

        player.Wait(0.2);
        player.Game.WaitForLevel();
        var walker = new StageWalker(player) { SkipsTalks = false, Fight = Fight }.WaitForStage();
        if (explores)
        {
            walker.Explore();
        }

        if (!walker.IsAtEnd)
        {
            walker.Finish();
        }

        player.WaitUntil(() => player.CanClick("home") || player.CanClick("collect"), "the end window");
        TryClick("home");
        player.Click("collect");
    }

    private void Fight()
    {
        var fighter = new Fighter(player) { UsesSupport = true };
        if (fighter.WaitForTurn() && player.CanClick("speed"))
        {
            fighter.SetSpeed(3);
        }

        if (Fighter.IsInBattle)
        {
            fighter.Fight();
        }
    }

    private void ImproveTeam()
    {
        var team = Logic.State.UnitsState.LastTeam.Where(entry => entry.Value > 0).Select(entry => entry.Key).ToList();
        foreach (var unit in Logic.State.UnitsState.Units.Where(unit => team.Contains(unit.Id)).ToList())
        {
            var name = Logic.Static.UnitsStatic.Units[unit.Id].Title!;
            player.ScrollTo(name);
            player.Click(name);
            player.PointOf("next");
            TryClick("units_light_star");
            foreach (var slot in (string[])["tool", "charm", "boots"])
            {
                TryPay(slot + "/empty");
            }

            TryPay("gear/pay");
            if (unit.Level.Value < Logic.State.PlayerState.Level.Value && TryClick("raise"))
            {
                Repeat(() => TryClick("stepper/plus") && TryPay("pay"));
                CloseDialogs();
            }

            player.Click("ability-tile/button");
            player.PointOf("close");
            foreach (var card in (string[])["base", "familiar", "ultimate"])
            {
                Repeat(() => TryClick(card + "/plus") && TryPay(card + "/pay"));
            }

            CloseDialogs();
            player.Click("back");
            player.Wait(0.6);
        }
    }

    private void CloseDialogs() => Repeat(() => TryClick("close"));

    /// <summary>Enters a building of the hall, unless it is still locked, and comes back.</summary>
    private void Visit(string building, Action act)
    {
        if (player.Sees(building + "/lock") || !player.CanClick(building))
        {
            return;
        }

        player.Click(building);
        player.Wait(1);
        PassPrompts();
        if (!IsInHall)
        {
            act();
        }

        ReturnToHall();
    }

    /// <summary>Presses a price. If a dialog then says what is missing, closes it and returns false.</summary>
    private bool TryPay(string name)
    {
        var dialogs = player.FindAll("close").Count;
        if (!TryClick(name))
        {
            return false;
        }

        if (player.FindAll("close").Count <= dialogs)
        {
            return true;
        }

        TryClick("close");
        return false;
    }

    private bool TryClick(string name)
    {
        if (!player.CanClick(name))
        {
            return false;
        }

        player.Click(name);
        PassPrompts();
        return true;
    }

    /// <summary>Answers prompts until none is on screen and the windows take input again.</summary>
    private void PassPrompts()
    {
        var windows = player.Game.Services.Resolve<IGuiService>().Logic;
        player.Wait(0.5);
        for (var poll = 0; windows.IsBlocked || FindControls(Prompts).Any(); poll++)
        {
            if (poll == MostPolls)
            {
                throw player.Game.Fail("A prompt does not go away");
            }

            player.Wait(PressAny(Prompts) ? 0.6 : PollSeconds);
        }
    }

    // The traveller's hub has a "Hello" button too, and that one is no prompt.
    private IEnumerable<SceneObject> FindControls(string[] names) =>
        names.SelectMany(name => player.FindAll(name).Where(one => name != "hello" || one.GetInParents<NewUnitDialog>() != null));

    // Doesn't wait for the control to rest: a prompt may be gone by then.
    private bool PressAny(string[] names)
    {
        var point = FindControls(names).Select(one => player.Sight.FindPressPoint(one, out _)).OfType<Vector2>().Take(1).ToList();
        point.ForEach(player.ClickAt);
        return point.Count > 0;
    }
}
