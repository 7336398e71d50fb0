/*
 * Turns one of a mob's ranged attacks into a projectile that flies to the centre of the player's
 * units and back. The flight data hangs on the mob's data, where Prepare finds it by its type.
 */
using Client.Battle;
using Client.Scenes;
using CoreGameplay;

namespace Client.Personages;

/// <summary>A mob that throws a boomerang at the team.</summary>
public sealed class RobberSakkateLogic : AbstractMob
{
    private readonly RobberSakkateAdditionalData _additionalData = new();

    public override void Initialize(object data)
    {
        modules.Register<IAbilityModule, RobberSakkateAbilityModule>();
        base.Initialize(data);
        MobData.SetAdditionalData(_additionalData);
    }
}

public sealed class RobberSakkateAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : MobAbilityModule(abilities, taskManager, container)
{
    private const string SpecialAbilityId = "abl_RobSakkate_attack2";

    protected override void RangeAttackEvent(string id, string orvanId, float shellDuration, List<int> targets)
    {
        // The checks run from left to right, so no projectile is created for other abilities or a
        // zero duration; those use the base attack.
        if (id == SpecialAbilityId && shellDuration != 0
            && BallisticThrow.Prepare<RobberSakkateAdditionalData>(modules, orvanId, IIC.Get<IUnitsControl>().Center) is { } projectile)
        {
            projectile.FlyOutAndBack();
            return;
        }

        base.RangeAttackEvent(id, orvanId, shellDuration, targets);
    }
}
