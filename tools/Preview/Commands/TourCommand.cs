using Harness;

namespace Preview.Commands;

/// <summary>Visits the game's windows by pointer, writes a screenshot of each and reports layout faults.</summary>
internal sealed class TourCommand : IPreviewCommand
{
    private const int StageWithBattles = 113;

    private static readonly string[] Languages = ["ru", "en"];
    private static readonly string[] Sizes = ["1920x1080", "1280x720", "1024x768", "2560x1080"];
    private static readonly string[] WaysOut = ["help-close", "thank_you", "hello", "units_new_star_close", "close", "back"];

    // Each route starts in the hall. A step is "control" or "control=screenshot"; "<" closes the top window.
    private static readonly (string Part, NamedPlayer Player, string[] Routes)[] Parts =
    [
        ("hall", NamedPlayer.Beginner,
        [
            "help=help", "settings=settings", "shop/lock=locked", "first-steps=first-steps", "set_out=zone zone_quick=quick-run-locked",
            "wishes wish_make=first-wish", "set_out go=pier",
        ]),
        ("shop", NamedPlayer.Midgame,
        [
            "map=map", "shop=shop niche-good/price=money-needed", "shop shop_offers=shop-offers shop_chests=chests chest_open=chest-reward",
            "wishes=wishes wish_make=wishes-result", "daily-tasks=tasks", "awards=achievements",
        ]),
        ("travellers", NamedPlayer.Late,
        [
            "offers=offer",
            "travellers=travellers @traveller=hub raise=hub-level < ability-tile/button=hub-abilities < perk-tile/button=hub-perk",
            "travellers @traveller missions=hub-missions < history/round=hub-story", "travellers @traveller closer/round=hub-closer",
            "wishes w2/medal about=wish-about",
        ]),
    ];

    private string _prefix = "";
    private int _faults;

    public string Name => "tour";

    public string Usage => "[--part hall|shop|travellers|stage] FOLDER: every window, in all languages and sizes unless --lang or --size picks one";

    public int Run(PreviewArguments arguments)
    {
        Directory.CreateDirectory(arguments.Output);
        foreach (var language in arguments["lang"] is { } oneLanguage ? [oneLanguage] : Languages)
        {
            foreach (var size in arguments["size"] is { } oneSize ? [oneSize] : Sizes)
            {
                _prefix = Path.Combine(arguments.Output, $"{language}-{size}-");
                GameOptions OptionsFor(NamedPlayer player) => new(player, language) { Size = PreviewArguments.ReadSize(size) };
                foreach (var (part, player, routes) in Parts.Where(row => (arguments["part"] ?? row.Part) == row.Part))
                {
                    Visit(OptionsFor(player), [one => Shoot(one, $"hall-{part}"), .. routes.Select(Follow)]);
                }

                if (arguments["part"] is null or "stage")
                {
                    Visit(OptionsFor(NamedPlayer.New), [ShowFirstTalk]);
                    Visit(OptionsFor(NamedPlayer.Late), [PlayStage]);
                }
            }
        }

        return _faults;
    }

    // A failed route is reported, and the next one gets a new game.
    private void Visit(GameOptions options, Action<TestPlayer>[] routes)
    {
        var remaining = new Queue<Action<TestPlayer>>(routes);
        while (remaining.Count > 0)
        {
            using var player = TestPlayer.Start(options);
            try
            {
                while (remaining.TryDequeue(out var route))
                {
                    route(player);
                }
            }
            catch (PlayFailedException failure)
            {
                Report(failure.Message);
            }
        }
    }

    private Action<TestPlayer> Follow(string route) => player =>
    {
        foreach (var step in route.Split(' ').Select(step => step.Split('=')))
        {
            switch (step[0])
            {
                case "<":
                    CloseWindow(player);
                    break;
                case "@traveller":
                    player.Click(player.Game.Logic.Static.UnitsStatic.Units.Values.First().Title!);
                    break;
                default:
                    player.Click(step[0], seconds: 8);
                    break;
            }

            if (step is [_, var name])
            {
                Shoot(player, name);
            }
            else
            {
                player.Wait(1);
            }
        }

        for (var tries = 0; tries < 10 && !player.CanClick("settings"); tries++)
        {
            CloseWindow(player);
        }
    };

    private static void CloseWindow(TestPlayer player)
    {
        if (WaysOut.FirstOrDefault(player.CanClick) is { } button)
        {
            player.Click(button);
        }
        else
        {
            // Tooltips and greetings close on a click anywhere.
            player.ClickAt(player.ScreenSize / 2);
        }

        player.Wait(1);
    }

    private void ShowFirstTalk(TestPlayer player)
    {
        player.Wait(5);
        Shoot(player, "talk");
    }

    private void PlayStage(TestPlayer player)
    {
        player.Game.EnterStage(StageWithBattles);
        var hasFought = false;
        var walker = new StageWalker(player)
        {
            Fight = () =>
            {
                var fighter = new Fighter(player);
                if (!hasFought && fighter.WaitForTurn())
                {
                    hasFought = true;
                    Shoot(player, "battle");
                }

                fighter.Fight();
            },
        }.WaitForStage();
        Shoot(player, "walking");
        foreach (var button in (string[])["minimap", "reserve"])
        {
            player.Click(button);
            Shoot(player, $"stage-{button}");
            player.Click("exit");
            player.Wait(1);
        }

        walker.Finish();
        Shoot(player, "stage-end");
        player.Click(((string[])["leave", "home"]).FirstOrDefault(player.CanClick) ?? "home");
        player.Wait(2);
        Shoot(player, "stage-result");
    }

    private void Shoot(TestPlayer player, string name)
    {
        player.Wait(2.5);
        player.Screenshot($"{_prefix}{name}.png", (int)player.ScreenSize.X);
        foreach (var fault in ScreenCheck.FindFaults(player))
        {
            Report($"{name}: {fault}");
        }
    }

    private void Report(string fault)
    {
        _faults++;
        Console.Error.WriteLine($"{Path.GetFileName(_prefix)}{fault}");
    }
}
