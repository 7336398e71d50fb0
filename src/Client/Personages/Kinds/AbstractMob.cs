/*
 * Builds an enemy from modules in two steps. Initialize registers what the mob needs to be seen
 * and moved, and hands the mob to LogicController for disposal; ChangeState with Battle then adds
 * buffs, attacks, health and the battle module. Both steps take an IMobBattleData. The modules
 * find one another through the shared container, so a module has to be registered before another
 * that requires it in its constructor.
 */
using Client.Battle;
using Client.Hud;
using Client.Scenes;

namespace Client.Personages;

/// <summary>An enemy. It enters the battle state right after it is initialized, and never leaves it.</summary>
public abstract class AbstractMob : AbstractPersonage
{
    protected MobData MobData => Object.Get<MobData>() ?? throw new InvalidOperationException($"'{Object.Name}' has no {nameof(Personages.MobData)}");

    /// <param name="data">The mob's <see cref="IMobBattleData"/>.</param>
    public override void Initialize(object data)
    {
        IIC.Get<IAudioEngine>().UpdateAudioBase(Object, MobData.AudioDefinitions);
        modules.Register<Data>(MobData);
        modules.Register(IIC.Get<IAnimationController>().RegisterMob(MobData));
        // The view comes before the motion module, whose constructor requires it and would throw
        // without it.
        modules.AutoRegister<IViewModule, MobViewModule>(modules);
        modules.AutoRegister<IParametersModule, MobParametersModule>((IMobBattleData)data);
        modules.AutoRegister<IEffectModule, MobEffectModule>(coroutineTaskManager, modules);
        modules.AutoRegister<IMotionModule, MobMotionModule>(coroutineTaskManager, modules);
        modules.AutoRegister<ISelectionModule, SelectionModule>(modules);
        modules.AutoRegister<IPersonageUIModel, PersonageUIModel>(MobData.PersonageUI, modules);
        modules.Require<IPersonageUIModel>().ChangeVisible(true);
        LogicController.I.RegisterIDisposable(this);
    }

    public override void ChangeState(PersonageState newState, object? data)
    {
        // Other states are ignored together with their data, so data may be null for them but not
        // for Battle.
        if (newState != PersonageState.Battle)
        {
            return;
        }

        var battleData = (IMobBattleData)data!;
        modules.AutoRegister<IBuffModule, BuffModule>(battleData.Buffs, modules);
        modules.AutoRegister<IAbilityModule, MobAbilityModule>(battleData.Attacks, coroutineTaskManager, modules);
        modules.AutoRegister<IHealthModule, MobHealthModule>(battleData.CurrentHp, battleData.MaxHp, modules);
        // Initiative is passed as a function, so that its current value can be read later.
        modules.AutoRegister<IBattleModule, MobBattleModule>(() => battleData.Initiative, coroutineTaskManager, modules);
    }
}
