using Base;

namespace Client.Personages;

/// <summary>A unit's health in battle. A unit dies through its explorer state, not here.</summary>
public class BattleHealthModule(IObservableValue<float> health, int maxHealth, ModuleContainer container) : HealthModule(health, container)
{
    public override int MaxHealth => maxHealth;

    public override void Dispose()
    {
        TASK_MANAGER.Cancel();
        base.Dispose();
    }

    protected override void GettingHit() => modules.Get<IBattleModule>()?.GettingHit();
}

/// <summary>A mob's health; it also starts the mob's death.</summary>
public class MobHealthModule(IObservableValue<float> health, int maxHealth, ModuleContainer container) : BattleHealthModule(health, maxHealth, container)
{
    protected override void Die() => modules.Require<IBattleModule>().Death();
}
