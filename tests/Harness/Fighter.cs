using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using CoreGameplay;
using Engine.Objects;
using RiziVuder.Data;

namespace Harness;

/// <summary>
/// Fights battles by pointer: it presses the ability buttons and the marked figures, and clicks through lessons. It asks the scene
/// only whose turn it is, who is marked and how much health the bars show.
/// </summary>
/// <param name="random">Chooses abilities and targets by chance. Without it the fighter heals when needed and attacks the weakest foe.</param>
public sealed class Fighter(TestPlayer player, Random? random = null)
{
    private const double TurnTimeoutSeconds = 90;
    private const int MostTurns = 400;
    private const float WoundedShare = 0.6f;

    private static readonly (AbilityType Type, string Button)[] Buttons =
    [
        (AbilityType.Ultimate, "abilities/ultimate"),
        (AbilityType.UpgradeAttack, "abilities/upgradeAttack"),
        (AbilityType.BaseAttack, "abilities/baseAttack"),
    ];

    /// <summary>Whether the fighter also uses abilities that neither attack nor heal, such as shields.</summary>
    public bool UsesSupport { get; init; }

    /// <summary>True from the closing of the curtain before a battle until it has opened after it.</summary>
    public static bool IsInBattle =>
        IIC.Find<IBattleController>() is { } battle && (battle.State != BattleStateType.NonActive || battle is ICutSceneListener { CanCutsceneRun: false });

    /// <summary>The figures with a mark, or the one ring around a whole side; empty unless the player has to choose.</summary>
    public static List<SceneObject> Targets => IIC.Find<IEnemyControl>()?.Container is not { } formation ? [] :
    [
        .. Members.Where(member => member.Object.Get<PersonageData>()!.Selection.SelectionObj is { IsActiveInHierarchy: true }).Select(member => member.Object),
        .. new[] { formation, IIC.Get<IUnitsControl>().UnitsContainer }.Select(side => side.Object.Children[0]).Where(ring => ring.IsActiveInHierarchy),
    ];

    /// <summary>The units, then the mobs.</summary>
    public static List<AbstractPersonage> Members => [.. IIC.Get<IUnitsControl>().CurrentTeam, .. IIC.Get<IEnemyControl>().CurrentTeam];

    private static IBattleController Battle => IIC.Get<IBattleController>();

    private static bool HasLesson => IIC.Find<ICutSceneProvider>() is { HasCutScene: true };

    private static IAbilityModule Abilities => Members.WithId(Battle.Initiative.Current.id)!.RequireModule<IAbilityModule>();

    /// <summary>Waits for a battle to begin and fights it until the curtain has opened again, whoever wins.</summary>
    public void Fight()
    {
        WaitForBattle();
        for (var turn = 0; WaitForTurn(); turn++)
        {
            if (turn == MostTurns)
            {
                throw player.Game.Fail($"The battle has not ended after {MostTurns} turns");
            }

            TakeTurn();
        }
    }

    public void WaitForBattle() => player.WaitUntil(() => IsInBattle, "a battle to begin");

    /// <summary>Returns true when the player has to choose, and false when the battle is over.</summary>
    public bool WaitForTurn()
    {
        player.WaitUntil(() => !IsInBattle || Targets.Count > 0, "the player's turn or the end of the battle", TurnTimeoutSeconds);
        return IsInBattle;
    }

    /// <summary>Chooses an ability and a target, and returns once the turn has begun.</summary>
    public void TakeTurn()
    {
        if (!PassLessons())
        {
            player.WaitUntil(() => ListUsableAbilities().Count > 0, "the ability buttons");
            Choose(PickAbility());
            Strike(PickTarget());
        }
    }

    /// <summary>Presses the button of 1 to 3 times the speed.</summary>
    public void SetSpeed(int speed)
    {
        while (Battle.CurrentSpeed != speed)
        {
            player.Click("speed");
        }
    }

    /// <summary>The acting unit's abilities whose buttons can be pressed, the strongest first.</summary>
    public List<AbilityType> ListUsableAbilities()
    {
        player.WaitFor(Buttons[^1].Button);
        return [.. Buttons.Where(button => player.Sees(button.Button) && !player.Sees(button.Button + "/disabled")).Select(button => button.Type)];
    }

    public void Choose(AbilityType type)
    {
        if (Battle.SelectedAbility != type)
        {
            player.Click(Array.Find(Buttons, button => button.Type == type).Button);
            player.WaitUntil(() => Battle.SelectedAbility == type, $"{type} to be chosen", seconds: 1);
        }
    }

    /// <summary>Presses one of <see cref="Targets"/> and waits for the turn to begin.</summary>
    public void Strike(SceneObject target)
    {
        player.ClickAt(PointOn(target));
        player.WaitUntil(() => Targets.Count == 0, $"the press on {target.Name} to start the turn", seconds: 1);
    }

    public AbilityType PickAbility()
    {
        var usable = ListUsableAbilities();
        if (random != null)
        {
            return usable[random.Next(usable.Count)];
        }

        var isAnyWounded = IIC.Get<IUnitsControl>().CurrentTeam.Exists(unit => HealthShare(unit.Object) < WoundedShare);
        return usable.First(type => Abilities.GetAbility(type)!.Influence is var kinds
            && (kinds.Contains(InfluenceType.Heal)
                ? isAnyWounded
                : UsesSupport || kinds.Any(kind => kind is InfluenceType.Attack or InfluenceType.AttackDistance)));
    }

    public SceneObject PickTarget() => random != null ? Targets[random.Next(Targets.Count)] : Targets.MinBy(HealthShare)!;

    private static float HealthShare(SceneObject target) =>
        target.Get<AbstractPersonage>()?.GetModule<IHealthModule>() is { } health ? (float)health.CurrentHealth / health.MaxHealth : 1;

    /// <summary>Ends lessons, with a press anywhere or on the figure that they point at. Returns true if such a press has started the turn.</summary>
    public bool PassLessons()
    {
        string[] presses = ["lesson-control", "lesson-anywhere"];
        while (HasLesson)
        {
            player.WaitUntil(() => !HasLesson || presses.Any(player.CanClick), "a lesson to take a press");
            if (presses.FirstOrDefault(player.CanClick) is { } press)
            {
                player.Click(press);
                player.Wait(0.5);
            }
        }

        return Targets.Count == 0;
    }

    // Figures overlap, and a press goes to the one in front; so prefer a point that no other figure covers.
    private Vector2 PointOn(SceneObject target)
    {
        if (target.Get<AbstractPersonage>() == null)
        {
            return player.PointOf(target);
        }

        var area = target.Get<Collider>()!.Bounds;
        var others = Members.Where(member => member.Object != target).Select(member => member.Object.Get<Collider>()).OfType<Collider>().ToList();
        float[] shares = [0.5f, 0.7f, 0.3f, 0.9f, 0.1f];
        var point = shares.SelectMany(y => shares.Select(x => area.Min + (area.Size * new Vector2(x, y))))
            .FirstOrDefault(candidate => !others.Exists(other => other.Contains(candidate)), area.Center);
        return player.Game.Loop.Screen.MainCamera!.WorldToScreen(new Vector3(point, 0));
    }
}
