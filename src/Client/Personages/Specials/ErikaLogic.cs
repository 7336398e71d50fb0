/*
 * Keeps one glow effect in step with what the unit does in battle. ErikaLogic owns the
 * ErikaAdditionalData and attaches it to the unit's data, where the ability, battle and motion
 * modules find it through Of. There are two separate switches: the state and death turn the
 * effect's object on or off, while abilities, hits and runs play or stop its particles. The glow
 * shows only when the object is active and its particles play.
 */
using Client.Battle;
using Client.Scenes;
using Engine.Animation;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>A unit that glows in battle while she waits, and stops glowing while she acts, runs or is hit.</summary>
public sealed class ErikaLogic : AbstractUnit
{
    private readonly ErikaAdditionalData _additionalData = new();

    public override void Initialize(object data, int mode)
    {
        modules.Register<IMotionModule, ErikaMotionModule>();
        modules.Register<IAbilityModule, ErikaAbilityModule>();
        modules.Register<IBattleModule, ErikaBattleModule>();
        base.Initialize(data, mode);
        // Of finds the effect only after this line, so the modules must not touch the glow
        // earlier.
        UnitData.SetAdditionalData(_additionalData);
    }

    public override void ChangeState(PersonageState newState, object? data)
    {
        base.ChangeState(newState, data);
        if (newState == PersonageState.Battle)
        {
            _additionalData.EnableFxBattleIdle();
        }
        else
        {
            _additionalData.DisableFxBattleIdle();
        }
    }
}

/// <summary>Controls the particle effect that glows while the unit waits in battle.</summary>
public sealed class ErikaAdditionalData
{
    private readonly ParticleSystem _fxBattleIdle = null!;

    public void EnableFxBattleIdle() => _fxBattleIdle.Object.SetActive(true);

    public void DisableFxBattleIdle() => _fxBattleIdle.Object.SetActive(false);

    public void PlayFxBattleIdle() => _fxBattleIdle.Play();

    /// <summary>
    /// Clearing removes the live particles at once instead of letting them fade out during the
    /// action.
    /// </summary>
    public void StopFxBattleIdle() => _fxBattleIdle.Stop(clear: true);

    internal static ErikaAdditionalData Of(ModuleContainer modules) => modules.Require<Data>().GetAdditionalData<ErikaAdditionalData>()!;
}

public sealed class ErikaAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : UnitAbilityModule(abilities, taskManager, container)
{
    public override IEnumerator<Wait?> UseAbility(
        IAblilityBattleData ability, AbstractPersonage? target, List<FrameAbility>? externalEvents, Action? forceTurnOver, params object[] additionalParams)
    {
        // The method is no iterator itself, so the glow stops at the call and not when the
        // returned steps are first advanced.
        ErikaAdditionalData.Of(modules).StopFxBattleIdle();
        return base.UseAbility(ability, target, externalEvents, forceTurnOver, additionalParams);
    }

    protected override IEnumerator<Wait?> EndAbility()
    {
        // Likewise restarts the glow at the call, before the base steps run.
        ErikaAdditionalData.Of(modules).PlayFxBattleIdle();
        return base.EndAbility();
    }
}

public sealed class ErikaBattleModule(Func<int> getInitiative, CoroutineTaskManager taskManager, ModuleContainer container)
    : UnitBattleModule(getInitiative, taskManager, container)
{
    public override void GettingHit()
    {
        ErikaAdditionalData.Of(modules).StopFxBattleIdle();
        base.GettingHit();
    }

    public override void Death()
    {
        // Turns the object off instead of stopping the particles, so a Play that comes later, as
        // from OnHitReactionEnded, shows nothing.
        ErikaAdditionalData.Of(modules).DisableFxBattleIdle();
        base.Death();
    }

    protected override void OnHitReactionEnded() => ErikaAdditionalData.Of(modules).PlayFxBattleIdle();
}

public sealed class ErikaMotionModule(CoroutineTaskManager taskManager, ModuleContainer container) : UnitMotionModule(taskManager, container)
{
    public override void MoveToPosition(Action? callback = null) => base.MoveToPosition(PauseGlow(callback));

    public override void MoveFromPosition(Action? callback = null) => base.MoveFromPosition(PauseGlow(callback));

    /// <summary>Returns the callback for the end of the run, which restarts the glow.</summary>
    private Action PauseGlow(Action? callback)
    {
        var glow = ErikaAdditionalData.Of(modules);
        glow.StopFxBattleIdle();
        // Delegates run in the order they are added, so the glow restarts before the caller's
        // callback. A null callback adds nothing, and the result is still never null.
        return glow.PlayFxBattleIdle + callback;
    }
}
