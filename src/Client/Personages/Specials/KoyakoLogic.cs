/*
 * Turns the ultimate's ranged attack into a one-way throw at the centre of the enemy side.
 * KoyakoLogic attaches the throw data whose angle, height and flying time shape the arc.
 */
using Client.Battle;
using Client.Scenes;
using CoreGameplay;

namespace Client.Personages;

/// <summary>A unit whose ultimate is lobbed into the middle of the foes.</summary>
public sealed class KoyakoLogic : AbstractUnit
{
    private readonly KoyakoAdditionalData _additionalData = new();

    public override void Initialize(object data, int mode)
    {
        modules.Register<IAbilityModule, KoyakoAbilityModule>();
        base.Initialize(data, mode);
        UnitData.SetAdditionalData(_additionalData);
    }
}

public sealed class KoyakoAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : UnitAbilityModule(abilities, taskManager, container)
{
    private const string UltimateAbilityId = "abl_Kojako_ulta";

    protected override void RangeAttackEvent(string id, string orvanId, float shellDuration, List<int> targets)
    {
        // A zero duration or a null from Prepare leaves the attack to the base class, so the
        // ability still does something without a usable projectile.
        if (id == UltimateAbilityId && shellDuration != 0
            && BallisticThrow.Prepare<KoyakoAdditionalData>(modules, orvanId, IIC.Get<IEnemyControl>().Center) is { } projectile)
        {
            projectile.FlyOut();
            return;
        }

        base.RangeAttackEvent(id, orvanId, shellDuration, targets);
    }
}
