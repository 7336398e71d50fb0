using System.Text.Json.Nodes;
using Client.Personages;
using Client.Tests.Battle;
using Engine.Animation;
using Engine.Objects;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Personages;

/// <summary>Short ways for tests to reach the characters on a stage.</summary>
internal static class Figures
{
    public const int Sootling = 2001, Pagehulk = 2008, WickKeeper = 2010, Doorkeeper = 2101, Snuffer = 2102;

    public static AbstractPersonage Find(string art) => Fighter.Members.First(member => member.Art() == art);

    public static string Art(this AbstractPersonage character) => character.Figure().Puppet!.Shape.Name;

    public static PuppetRenderer Figure(this AbstractPersonage character) => character.Object.Get<PersonageData>()!.OrvanAnimator.Object.Get<PuppetRenderer>()!;

    public static IViewModule View(this AbstractPersonage character) => character.RequireModule<IViewModule>();

    /// <summary>The shown puppet of that name anywhere in the scene, or null.</summary>
    public static PuppetRenderer? FindPuppet(this Scene scene, string name) => scene.GetAll<PuppetRenderer>().Find(one => one.IsLive && one.Puppet?.Shape.Name == name);

    public static List<ParticleSystem> FindEffects(this Scene scene, string name) =>
        scene.GetAll<ParticleSystem>().FindAll(one => one.IsLive && one.Effect?.Shape.Name == name);

    /// <summary>An arena with one fight in which abilities cost nothing and the foes are harmless.</summary>
    public static Arena Sparring(int[] team, int mobHealth, params int[] mobs) => Sparring(team, mobHealth, mobs, []);

    /// <param name="scripts">For <see cref="Arena.RunScript"/>, from index 1.</param>
    public static Arena Sparring(int[] team, int mobHealth, int[] mobs, JsonNode[] scripts) => new(team, design =>
    {
        foreach (var (_, mob) in design["mobs"]!.AsObject())
        {
            mob!["hp_max"] = Arena.Number(mobHealth);
            mob["strength"] = Arena.Number(5);
        }

        foreach (var (_, ability) in design["abilities"]!.AsObject())
        {
            ability!["mana"] = Arena.Number(0);
        }

        return [Arena.Attack([.. mobs.Select((mob, index) => Arena.Mob(mob, index + 1))]), .. scripts];
    });

    /// <summary>Plays base attacks until it is that unit's turn, then starts the ability.</summary>
    public static AbstractPersonage Use(this Arena arena, string art, AbilityType ability)
    {
        var unit = Find(art);
        while (arena.Fighter.WaitForTurn() && Arena.Battle.Initiative.Current.id != unit.RequireModule<IParametersModule>().Id)
        {
            arena.Fighter.Strike(Fighter.Targets[0]);
        }

        arena.Fighter.Choose(ability);
        arena.Fighter.Strike(Fighter.Targets[0]);
        return unit;
    }

    /// <summary>Plays until every unit has made its base attacks, then used its familiar ability and its ultimate.</summary>
    public static void UseEveryAbility(this Arena arena, int baseAttacks)
    {
        var turns = Fighter.Members.OfType<AbstractUnit>().ToDictionary(unit => unit.RequireModule<IParametersModule>().Id, _ => 0);
        while (arena.Fighter.WaitForTurn() && turns.Values.Min() < baseAttacks + 2)
        {
            var turn = ++turns[Arena.Battle.Initiative.Current.id];
            arena.Fighter.Choose((turn - baseAttacks) switch { 1 => AbilityType.UpgradeAttack, 2 => AbilityType.Ultimate, _ => AbilityType.BaseAttack });
            arena.Fighter.Strike(Fighter.Targets[turn % Fighter.Targets.Count]);
        }
    }

    /// <summary>Runs the game and returns the value after every frame.</summary>
    public static List<T> Sample<T>(this Arena arena, double seconds, Func<T> read) =>
    [
        .. Enumerable.Range(0, (int)(seconds / OffscreenGame.FrameSeconds)).Select(_ =>
        {
            arena.Game.Step();
            return read();
        }),
    ];
}
