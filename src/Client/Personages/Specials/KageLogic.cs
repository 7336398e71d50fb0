/*
 * Turns the special ability's ranged attack into a projectile that flies to the centre of the
 * enemy side and back. KageLogic attaches the throw data that BallisticThrow.Prepare looks up by
 * type.
 */
using Client.Battle;
using Client.Scenes;
using CoreGameplay;

namespace Client.Personages;

/// <summary>A unit whose familiar ability is a boomerang.</summary>
public sealed class KageLogic : AbstractUnit
{
    private readonly KageAdditionalData _additionalData = new();

    public override void Initialize(object data, int mode)
    {
        modules.Register<IAbilityModule, KageAbilityModule>();
        base.Initialize(data, mode);
        UnitData.SetAdditionalData(_additionalData);
    }
}

public sealed class KageAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : UnitAbilityModule(abilities, taskManager, container)
{
    private const string SpecialAbilityId = "abl_Kage_special";

    protected override void RangeAttackEvent(string id, string orvanId, float shellDuration, List<int> targets)
    {
        // Prepare comes last because it creates the projectile. If a check fails, or Prepare
        // returns null, the base attack runs instead.
        if (id == SpecialAbilityId && shellDuration != 0
            && BallisticThrow.Prepare<KageAdditionalData>(modules, orvanId, IIC.Get<IEnemyControl>().Center) is { } projectile)
        {
            projectile.FlyOutAndBack();
            return;
        }

        base.RangeAttackEvent(id, orvanId, shellDuration, targets);
    }
}
