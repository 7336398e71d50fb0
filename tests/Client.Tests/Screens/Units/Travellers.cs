using Harness;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Simulation;

namespace Client.Tests.Screens.Units;

/// <summary>Prepares a late player with one traveller set back to the beginning, and opens that traveller's hub.</summary>
internal static class Travellers
{
    public const int Vetta = 1901;
    public const int Goran = 1902;
    public const int Pello = 1908;
    public const int Tilda = 1909;

    public const int Coins = 5001;
    public const int Ink = 5002;

    public const int Tin = 4011;
    public const int Gold = 4014;

    public const int TopLevel = 20;

    /// <summary>The scorer that the unit's missions watch.</summary>
    public static int LevelCounterOf(int unitId) => 5100 + (unitId % 10);

    public static GameOptions Options(int unitId, Action<ContentGame, IUnitData>? prepare = null) => new(NamedPlayer.Late)
    {
        DownloadsBundles = false,
        PrepareState = game =>
        {
            game.Rules.PlayerAccessor.State.Level = TopLevel;
            var unit = Reset(game, unitId);
            prepare?.Invoke(game, unit);
        },
    };

    public static TestPlayer OpenHub(int unitId, Action<ContentGame, IUnitData>? prepare = null) => OpenHub(unitId, Options(unitId, prepare));

    public static TestPlayer OpenHub(int unitId, GameOptions options)
    {
        var player = TestPlayer.Start(options);
        player.Click("travellers");
        player.Click(player.Game.Logic.Static.UnitsStatic.Units[unitId].Title!);
        player.WaitFor("next");
        return player;
    }

    /// <summary>Enough of everything for all steps of one traveller.</summary>
    public static void GivePlenty(ContentGame game, IUnitData unit)
    {
        unit.Shards = 500;
        SetMoneys(game, coins: 99_000, ink: 9_000);
        SetMaterials(game, 5);
    }

    public static void SetMoneys(ContentGame game, int coins, int ink)
    {
        game.Send(commands => commands.SetScorerValue(Coins, coins));
        game.Send(commands => commands.SetScorerValue(Ink, ink));
    }

    public static void SetMaterials(ContentGame game, int count)
    {
        for (var item = Tin; item <= Gold; item++)
        {
            game.Send(commands => commands.SetItemValue(item, count));
        }
    }

    public static IUnitDataClient Unit(this TestPlayer player, int id) => player.Game.Logic.State.UnitsState.Units.Single(unit => unit.Id == id);

    public static (long Coins, long Ink) Moneys(this TestPlayer player)
    {
        var values = player.Game.Logic.State.ScorersState.Values;
        return (values.GetValueOrDefault(Coins), values.GetValueOrDefault(Ink));
    }

    /// <summary>The number that an object shows, without signs and group separators; 0 if it is not in sight.</summary>
    public static int NumberOf(this TestPlayer player, string name) =>
        player.Sees(name) ? int.Parse(string.Concat(player.TextOf(name).Where(char.IsDigit))) : 0;

    public static void CloseWindow(this TestPlayer player, string button = "close")
    {
        player.Click(button);
        player.WaitUntil(() => player.CanClick("next"), "the hub to take input again");
    }

    private static IUnitData Reset(ContentGame game, int unitId)
    {
        var unit = game.Rules.UnitsAccessor.FindUnit(unitId)!;
        unit.Level = unit.Stars = unit.EquipmentStars = 1;
        unit.Exp = unit.Shards = 0;
        unit.Equipment.Clear();
        Array.ForEach([AbilityType.BaseAttack, AbilityType.UpgradeAttack, AbilityType.Ultimate], type => unit.Abilities[type] = 1);
        unit.PerkStars.Select(perk => perk.Key).ToList().ForEach(perk => unit.PerkStars[perk] = 1);
        var tasks = game.Rules.TaskAccessor;
        foreach (var mission in tasks.Static.Tasks.Values.Where(task => task.Type == TaskType.Mission && task.UnitId == unitId))
        {
            tasks.State.Tasks[mission.Id].Complete = false;
        }

        game.Send(commands => commands.SetScorerValue(LevelCounterOf(unitId), 1));
        SetMoneys(game, 0, 0);
        SetMaterials(game, 0);
        return unit;
    }
}
