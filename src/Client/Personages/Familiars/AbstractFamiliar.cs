using Client.Scenes;
using Engine.Objects;

namespace Client.Personages;

/// <summary>A unit's companion: a child of the unit's root with a small and a full-size form.</summary>
public abstract class AbstractFamiliar : AbstractPersonage
{
    public override void Initialize(object data) => Initialize(data, (int)UnitModuleConfiguration.Gameplay);

    /// <summary>May be called again when the unit returns from the reserve.</summary>
    /// <param name="data">The transform of the unit's view.</param>
    public override void Initialize(object data, int mode)
    {
        var configuration = (UnitModuleConfiguration)mode;
        if (configuration is not (UnitModuleConfiguration.Gameplay or UnitModuleConfiguration.Transport))
        {
            return;
        }

        var full = Object.GetInChildren<FamiliarData>(includeInactive: true)!;
        var small = Object.GetInChildren<MiniFamiliarData>(includeInactive: true)!;
        var animation = IIC.Get<IAnimationController>();
        modules.Register(animation.RegisterMiniFamiliar(small));
        modules.AutoRegister<IFamiliarViewModule, FamiliarViewModule>(Object, (Transform)data, full, small, modules);
        if (configuration == UnitModuleConfiguration.Transport)
        {
            return;
        }

        modules.Register(animation.RegisterFamiliar(full));
        RegisterSounds(full, small);
        modules.AutoRegister<IFamiliarEffectModule, FamiliarEffectModule>(coroutineTaskManager, modules);
        modules.AutoRegister<IFamiliarMotionModule, FamiliarMotionModule>(full.BattlePoint.AttackPoint, modules);
    }

    public override void ChangeState(PersonageState newState, object? data)
    {
        if (newState == PersonageState.Battle)
        {
            modules.AutoRegister<IFamiliarAbilityModule, FamiliarAbilityModule>(modules);
        }
        else if (newState == PersonageState.Explorer)
        {
            modules.Register<IFamiliarAbilityModule>(null);
        }
    }

    private static void RegisterSounds(FamiliarData full, MiniFamiliarData small)
    {
        var audio = IIC.Get<IAudioEngine>();
        // After a stay in the reserve they are still registered, and would be reported as duplicates.
        audio.ClearAudioBase(full.Object);
        audio.ClearAudioBase(small.Object);
        audio.UpdateAudioBase(full.Object, full.AudioDefinitions);
        audio.UpdateAudioBase(small.Object, small.AudioDefinitions);
    }
}
