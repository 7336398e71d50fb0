using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Simulation;

namespace Harness;

/// <summary>
/// Plays the whole game by pointer: stages, talks and lessons, and between runs the tasks, wishes, shop and upgrades.
/// It reads the state to decide what to do next but never sends a command.
/// </summary>
public sealed class StoryPlayer(TestPlayer player)
{
    private const int AllStars = 3;
    private const float WoundedShare = 0.75f;

    private readonly Navigator _navigator = new(player);
    private readonly TeamPicker _picker = new(player);
    private double _minutesToday;

    /// <summary>The playable stages, in the order of the story.</summary>
    public IEnumerable<IStage> Stages => Logic.Static.ExplorerStatic.Stages.Values
        .Where(stage => stage is { ComingSoon: false, PlotChapter: > 0 }).OrderBy(stage => stage.PlotChapter);

    /// <summary>The first stage that is not won yet; null when the story is over.</summary>
    public IStage? NextStage => Stages.FirstOrDefault(stage => !HasWon(stage));

    /// <summary>Whether the player has had as much time as the simulated players have on a day.</summary>
    public bool IsDayOver => _minutesToday >= Arrival.MinutesPerDay;

    private IClientLogicContext Logic => player.Game.Logic;

    private int Turns => player.Game.Log.Count("= ExecuteUnitAbility(") + player.Game.Log.Count("= ExecuteMobAbility(");

    public bool HasWon(IStage stage) => Count(stage, "goal") > 0;

    public int CountStars(IStage stage) => HardCodeIds.ScorerStars.Skip(1).Count(label => Count(stage, label) > 0);

    public int CountTries(IStage stage) => Logic.State.ExplorerState.Stages[stage.Id].DailyNumber.Value;

    /// <summary>Plays the two stages that begin by themselves, and follows the hall's first lessons.</summary>
    public void PlayOpening()
    {
        foreach (var stage in Stages.Where(stage => !stage.Repeatable && !HasWon(stage)))
        {
            Walk(WaitForRun(stage), explores: false);
        }

        ReturnToHall();
    }

    /// <summary>Goes from the hall over the map, the zone and the pier into a stage.</summary>
    public StageWalker Enter(IStage stage)
    {
        Select(stage);
        player.Click("go");
        _picker.Arrange(stage, trainsNewcomer: IsTemple(stage) && HasWon(stage));
        player.Click("set_out");
        return WaitForRun(stage);
    }

    /// <summary>Goes from the hall to a stage, plays one run, and comes back.</summary>
    public void Play(IStage stage, bool explores = false)
    {
        Walk(Enter(stage), explores);
        ReturnToHall();
    }

    /// <summary>
    /// Returns to the stages already won: searches those that lack a star while there is time, and spends the tries of the others on quick runs.
    /// </summary>
    public void Revisit()
    {
        foreach (var stage in Stages.Where(stage => stage.Repeatable && HasWon(stage)))
        {
            if (CountStars(stage) < AllStars && CountTries(stage) > 0 && !IsDayOver)
            {
                Play(stage, explores: true);
            }

            if (CountStars(stage) == AllStars && CountTries(stage) > 0)
            {
                RunQuickly(stage);
            }
        }
    }

    /// <summary>Collects what is ready and spends it on wishes, goods and the team.</summary>
    public void Spend() => new Spender(player, _navigator).Spend(_picker.RankFor(NextStage));

    /// <inheritdoc cref="Navigator.ReturnToHall"/>
    public void ReturnToHall() => _navigator.ReturnToHall();

    /// <summary>Lets the night pass with the hall open.</summary>
    public void Sleep()
    {
        _minutesToday = 0;
        player.Game.Clock.AdvanceToMidnight();
        player.Game.Clock.Advance(TimeSpan.FromHours(9));
        player.Wait(1.5);
        ReturnToHall();
    }

    // People may join as guests, and springs heal.
    private static bool IsHelpful(IInteractiveObject thing) => thing.IconType switch
    {
        IconType.Npc => true,
        IconType.Buffer => IIC.Get<IUnitsControl>().CurrentTeam.Select(unit => unit.RequireModule<IHealthModule>())
            .Any(health => health.CurrentHealth < health.MaxHealth * WoundedShare),
        _ => false,
    };

    private bool IsTemple(IStage stage) => Logic.Static.ExplorerStatic.Zones[stage.ZoneId].OrvanId == HardCodeIds.TutorialZone;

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
        player.Click(IsTemple(stage) ? "temples" : "harbour");
        player.WaitUntil(() => player.Sees("postcard") || player.CanClick("download"), "the zone or its download");
        if (player.CanClick("download"))
        {
            player.Click("download");
            player.WaitFor("postcard", seconds: 120);
        }

        _navigator.PassPrompts();
        player.ScrollTo(stage.OrvanId!);
        player.Click(stage.OrvanId!);
    }

    private StageWalker WaitForRun(IStage stage)
    {
        var explorer = Logic.State.ExplorerState;
        _navigator.PassPromptsUntil(() => explorer.IsRun.Value && explorer.StageId.Value == stage.Id, $"the run on '{stage.OrvanId}'");
        player.Wait(0.2);
        player.Game.WaitForLevel();
        return new StageWalker(player) { SkipsTalks = false, Fight = () => Fight(stage), StopsAt = IsHelpful }.WaitForStage();
    }

    private void Walk(StageWalker walker, bool explores)
    {
        var turns = Turns;
        if (explores)
        {
            walker.Explore();
        }

        if (!walker.IsAtEnd)
        {
            walker.Finish();
        }

        player.WaitUntil(() => player.CanClick("home") || player.CanClick("collect"), "the end window");
        _navigator.TryClick("home");
        player.Click("collect");
        _minutesToday += Player.EstimateMinutes(Turns - turns);
    }

    private void Fight(IStage stage)
    {
        var fighter = new Fighter(player) { UsesSupport = true };
        while (fighter.WaitForTurn())
        {
            _picker.NoteFoes(stage);

            // A lesson covers the buttons a moment after the turn has begun.
            player.Wait(0.2);
            if (player.CanClick("speed"))
            {
                fighter.SetSpeed(3);
            }

            fighter.TakeTurn();
        }
    }
}
