using System.Numerics;
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Battle;

// Coroutines that play the parts of a turn. Every frame holds view updates, so each path must execute all of them.
public sealed partial class BattleController
{
    private const float MissingTargetSeconds = 2;
    private const float AbilityEndTimeoutSeconds = 3;

    // An attacker is drawn in front of its target; a unit leaves one step between them for its familiar.
    private const int UnitMeleeOrder = 2;
    private const int MobMeleeOrder = 1;

    /// <summary>Enemies first, as in the logic. A unit that has just died is still found.</summary>
    private static AbstractPersonage? FindMember(int? id) =>
        (AbstractPersonage?)Enemies.CurrentTeam.WithId(id) ?? Units.AllUnits.Where(unit => unit.GetModule<IBattleModule>() != null).WithId(id);

    private static bool IsPlayingAbility(AbstractPersonage member) => member.GetModule<IAbilityModule>()?.IsPlaying == true;

    /// <summary>Shows the overlays that abilities have hidden, except on a character that is still playing one.</summary>
    private static void RestorePersonagesUI()
    {
        foreach (var member in Members.Where(member => !IsPlayingAbility(member)))
        {
            member.GetModule<IPersonageUIModel>()?.ChangeVisible(true);
        }
    }

    private static void ExecuteAtOnce(AbilityResult? result) => Array.ForEach(result?.Frames ?? [], frame => frame.Execute());

    /// <summary>Each frame's time is a delay after the frame before it.</summary>
    private static IEnumerator<Wait?> PlayTimed(IEnumerable<(float Delay, Action Execute)> frames)
    {
        foreach (var (delay, execute) in frames)
        {
            if (delay > 0)
            {
                yield return Wait.Seconds(delay);
            }

            execute();
        }
    }

    private static IEnumerator<Wait?> PlayTimed(OtherTurnResult? result) =>
        PlayTimed((result?.Frames ?? []).Select(frame => (frame.Time, (Action)frame.Execute)));

    private static IEnumerator<Wait?> PlayTimed(AbilityResult result) => PlayTimed(result.Frames.Select(frame => (frame.Time, (Action)frame.Execute)));

    private static IEnumerator<Wait?> HandleStartTurnResult(OtherTurnResult? result) => HandleOtherResult(nameof(HandleStartTurnResult), result);

    private static IEnumerator<Wait?> HandleBuffAbilityResult(OtherTurnResult? result) => HandleOtherResult(nameof(HandleBuffAbilityResult), result);

    private static IEnumerator<Wait?> HandleOtherResult(string name, OtherTurnResult? result)
    {
        Trace($"{name} [{result?.Frames.Length}]");
        yield return Wait.EndOfFrame;
        yield return Wait.For(PlayTimed(result));
    }

    private IEnumerator<Wait?> HandleEnds(IReadOnlyList<TurnEnd> ends)
    {
        foreach (var end in ends)
        {
            yield return Wait.For(HandleEndTurnResult(end.Result));
            yield return Wait.For(HandlePassiveAbilityResult(end.Passives));
        }
    }

    private IEnumerator<Wait?> HandleEndTurnResult(OtherTurnResult? result)
    {
        Trace($"<HandleEndTurnResult> [{result?.Frames.Length}]");
        yield return Wait.For(PlayTimed(result));
        yield return Wait.For(WaitForAllUnitAndMobsActionComplete());

        // A mob that dies on its way in never arrives, but it does leave the list.
        while (_arrivingMobs.Exists(Enemies.CurrentTeam.Contains))
        {
            yield return null;
        }

        Trace("<HandleEndTurnResult> [complete]");
    }

    private static IEnumerator<Wait?> HandlePassiveAbilityResult(IReadOnlyList<AbilityResult> results)
    {
        Trace($"HandlePassiveAbilityResult [{results.Count}]");
        foreach (var result in results)
        {
            // A counter-attack must find its target back in its place.
            yield return Wait.For(WaitForAbilitiesToEnd());
            var owner = Members.WithId(result.OwnerId);
            if (owner?.GetModule<IAbilityModule>()?.GetAbility(result.AbilityId) is { } ability)
            {
                yield return Wait.For(UseAbility(owner, FindMember(result.MainTarget), ability, result, null));
                continue;
            }

            if (owner == null)
            {
                Trace($"while processing passives, [{result.OwnerId}] was not found neither in units nor in mobs for the ability [{result.AbilityId}]");
            }
            else
            {
                ErrorUtility.SendError(
                    $"[BattleController]: when processing passives, the ability [{result.AbilityId}] was not found for the mob [{result.OwnerId}]");
            }

            yield return Wait.For(PlayTimed(result));
        }
    }

    private static IEnumerator<Wait?> UseAbility(
        AbstractPersonage owner, AbstractPersonage? target, IAblilityBattleData ability, AbilityResult result, Action? forceTurnOver)
    {
        var isMelee = ability.Influence.Contains(InfluenceType.Attack);
        var targetId = target?.GetId();
        var name = owner is AbstractUnit ? "UnitUseAbility" : "MobUseAbility";
        Trace($"<{name}> [{ability.Id}/{isMelee}/{targetId ?? IBattleCommands.NoTarget}/{ability.Ability.HideBar}/{owner.GetId()}]");

        // What happened at the start of the turn may have taken the owner off the field.
        if (owner.GetModule<IAbilityModule>() is not { } abilities)
        {
            ExecuteAtOnce(result);
            yield break;
        }

        if (ability.Ability.HideBar)
        {
            owner.GetModule<IPersonageUIModel>()?.ChangeVisible(false);
        }

        if (!isMelee || targetId != null)
        {
            yield return Wait.For(abilities.UseAbility(ability, target, [.. result.Frames], forceTurnOver, isMelee ? GetMeleeParameters(owner, target!) : []));
            yield break;
        }

        if (owner is AbstractMob && !IIC.Get<IActivationProvider>().IsLeaving)
        {
            ErrorUtility.SendError(
                $"[Battle Controller]: for the melee attack of the mob [{owner.GetId()} / {owner.Object.Name}], "
                + $"the result of the ability execution returns an id for the MainTarget [{result.MainTarget}], which does not exist");
        }

        ExecuteAtOnce(result);
        yield return Wait.Seconds(MissingTargetSeconds);
    }

    /// <summary>Returns where the owner must stand for its attack point to meet the target's hit point, and its layer and order there.</summary>
    private static object[] GetMeleeParameters(AbstractPersonage owner, AbstractPersonage target)
    {
        var ownView = owner.RequireModule<IViewModule>();
        var targetView = target.RequireModule<IViewModule>();
        var start = owner is AbstractUnit ? ownView.WorldViewPosition : ownView.WorldContainerPosition;
        var attackPoint = owner.GetModule<IBattleModule>()?.AttackPoint?.Position ?? start;
        var hitPoint = target.GetModule<IBattleModule>()?.GettingHitPoint?.Position ?? targetView.WorldViewPosition;
        return
        [
            new Vector3(start.X + hitPoint.X - attackPoint.X, targetView.WorldViewPosition.Y, start.Z),
            targetView.SortingLayer,
            targetView.SortingOrder + (owner is AbstractUnit ? UnitMeleeOrder : MobMeleeOrder),
        ];
    }

    /// <summary>Waits for abilities that keep playing after their turn-over, and for melee attackers on their way back.</summary>
    private static IEnumerator<Wait?> WaitForAbilitiesToEnd()
    {
        var deadline = Time.Seconds + AbilityEndTimeoutSeconds;
        while (Time.Seconds < deadline && Members.Exists(IsPlayingAbility))
        {
            yield return null;
        }

        RestorePersonagesUI();
    }

    /// <summary>Waits for all characters in parallel, so an idle field costs one frame however many characters there are.</summary>
    private static IEnumerator<Wait?> WaitForAllUnitAndMobsActionComplete()
    {
        Trace("<WaitForAllUnitAndMobsAction> [start]");

        // All units: one that is dying has left the current team, but not yet the field.
        List<IEnumerator<Wait?>> waits =
        [
            .. Units.AllUnits.Concat<AbstractPersonage>(Enemies.CurrentTeam)
                .Select(member => member.GetModule<IBattleModule>()?.WaitForAllActionCompleted())
                .OfType<IEnumerator<Wait?>>(),
        ];
        var running = waits.Count;
        waits.ForEach(wait => CoroutineTaskManager.Task.Create(wait).Subscribe(() => running--).Start());
        yield return Wait.Until(() => running == 0);
        Trace("<WaitForAllUnitAndMobsAction> [complete]");
    }
}
