/*
 * Assembles a team unit from modules and swaps them as the unit's situation changes. Two things
 * decide the set: the configuration, chosen in Initialize and changed by ChangeConfig, gives the
 * lasting modules, and the state, set by ChangeState, gives those for exploring or battle.
 * Initialize has to come first, since it keeps the unit's data and registers the view that later
 * steps use. Registering a module disposes the one it replaces, so explicit removal is mainly for
 * modules that get no successor.
 */
using Client.Battle;
using Client.Explorer;
using Client.Hud;
using Client.Models;
using Client.Scenes;

namespace Client.Personages;

/// <summary>A unit of the player's team. Its module set follows its configuration and its state.</summary>
public abstract class AbstractUnit : AbstractPersonage
{
    /// <summary>
    /// Set for Reserve and Gameplay, but left null for Transport, whose data is an ITransportUnit.
    /// Entering the explorer state falls back on it when the caller passes no unit.
    /// </summary>
    private IExplorerUnit _metaUnitData = null!;
    /// <summary>
    /// The configuration last applied; ChangeConfig needs it to pick the transition.
    /// </summary>
    private UnitModuleConfiguration _currentConfig;

    protected UnitData UnitData => Object.Get<UnitData>() ?? throw new InvalidOperationException($"'{Object.Name}' has no {nameof(Personages.UnitData)}");

    public override void Initialize(object data) => Initialize(data, (int)UnitModuleConfiguration.Gameplay);

    /// <param name="data">An <see cref="IExplorerUnit"/>, or an <see cref="ITransportUnit"/> on the pier.</param>
    /// <param name="mode">A <see cref="UnitModuleConfiguration"/>.</param>
    public override void Initialize(object data, int mode)
    {
        _currentConfig = (UnitModuleConfiguration)mode;
        modules.Register<Data>(UnitData);
        switch (_currentConfig)
        {
            // A hidden unit gets just a view and parameters; ChangeConfig adds the rest when it
            // joins the active team.
            case UnitModuleConfiguration.Reserve:
                _metaUnitData = (IExplorerUnit)data;
                modules.AutoRegister<IViewModule, UnitViewModule>(modules);
                modules.AutoRegister<IParametersModule, UnitParametersModule>(_metaUnitData, modules);
                Object.SetActive(false);
                break;
            case UnitModuleConfiguration.Gameplay:
                _metaUnitData = (IExplorerUnit)data;
                // AddGameplayModules expects a registered view, because the motion module requires
                // one in its constructor. ChangeConfig can leave this step out, as a reserve unit
                // already has its view.
                modules.AutoRegister<IViewModule, UnitViewModule>(modules);
                AddGameplayModules();
                modules.Require<IPersonageUIModel>().ChangeVisible(true);
                break;
            case UnitModuleConfiguration.Transport:
                AddTransportModules((ITransportUnit)data);
                break;
        }

        LogicController.I.RegisterIDisposable(this);
    }

    /// <summary>Moves the unit between the active team and the reserve; any other change is ignored.</summary>
    public virtual void ChangeConfig(UnitModuleConfiguration newConfig)
    {
        // Gameplay to Gameplay, or Transport to Reserve, reaches the default branch and leaves
        // both the modules and _currentConfig as they were.
        switch (_currentConfig, newConfig)
        {
            case (UnitModuleConfiguration.Gameplay, UnitModuleConfiguration.Reserve):
                // This only takes modules away; hiding the figure is left to ChangeState with
                // Reserve.
                RemoveGameplayModules();
                break;
            case (UnitModuleConfiguration.Reserve, UnitModuleConfiguration.Gameplay):
                ResetFigure();
                AddGameplayModules();
                break;
            default:
                return;
        }

        _currentConfig = newConfig;
    }

    /// <param name="data">An optional <see cref="IExplorerUnit"/> for exploring, an <see cref="IUnitBattleData"/> for battle, a bool "force" for the reserve.</param>
    public override void ChangeState(PersonageState newState, object? data)
    {
        switch (newState)
        {
            case PersonageState.Explorer:
                // Data of another type counts as no data, since "as" turns it into null, and the
                // stored unit is used.
                EnterExplorer(data as IExplorerUnit ?? _metaUnitData);
                break;
            case PersonageState.Battle:
                EnterBattle((IUnitBattleData)data!);
                break;
            case PersonageState.Reserve:
                // The cast is evaluated only when there is a battle module, so null data is
                // accepted without one but throws with one.
                modules.Get<IBattleModule>()?.Exit((bool)data!);
                Object.SetActive(false);
                break;
        }

        // The familiar is told last, when the unit's own modules already match the new state.
        modules.Get<IFamiliarModule>()?.ChangeState(newState);
    }

    // In this order: the familiar reads the view, and the overlay reads the id from the parameters.
    private void AddGameplayModules()
    {
        IIC.Get<IAudioEngine>().UpdateAudioBase(Object, UnitData.AudioDefinitions);
        modules.Register(IIC.Get<IAnimationController>().RegisterUnit(UnitData));
        modules.AutoRegister<IFamiliarModule, FamiliarModule>(_metaUnitData.UnlockFamiliar, modules);
        // A returning unit gets a new parameters module here, so its FormationIndex starts at 0
        // again until it is set. The old module is disposed and drops its subscriptions.
        modules.AutoRegister<IParametersModule, UnitParametersModule>(_metaUnitData, modules);
        modules.AutoRegister<IEffectModule, UnitEffectModule>(coroutineTaskManager, modules);
        modules.AutoRegister<IMotionModule, UnitMotionModule>(coroutineTaskManager, modules);
        modules.AutoRegister<ISelectionModule, SelectionModule>(modules);
        modules.AutoRegister<IPersonageUIModel, PersonageUIModel>(UnitData.PersonageUI, modules);
    }

    // The unit may have left in the last pose of its death, in mid-stride, or in the middle of a run-in.
    private void ResetFigure()
    {
        UnitData.OrvanAnimator.SetBool(UnitData.Motion.Name, false);
        UnitData.OrvanAnimator.Rewind();
        modules.Require<IViewModule>().ViewPosition = default;
    }

    // The health module stays: the reserve panel reads it.
    private void RemoveGameplayModules()
    {
        IIC.Get<IAudioEngine>().ClearAudioBase(Object);
        // The view, parameters, effects, motion and animator stay registered as well;
        // AddGameplayModules registers all of these but the view anew when the unit returns.
        modules.Register<IBattleModule>(null);
        modules.Register<IPersonageUIModel>(null);
        modules.Register<IFamiliarModule>(null);
        modules.Register<IExplorerModule>(null);
        modules.Register<ISelectionModule>(null);
        modules.Register<IAbilityModule>(null);
        modules.Register<IBuffModule>(null);
    }

    /// <summary>
    /// Registers no parameters, health, motion or overlay module, so code that handles a pier unit
    /// must expect Get to return null for them.
    /// </summary>
    private void AddTransportModules(ITransportUnit unit)
    {
        modules.Register(IIC.Get<IAnimationController>().RegisterUnit(UnitData));
        modules.AutoRegister<IViewModule, UnitViewModule>(modules);
        modules.AutoRegister<ITransportEffectModule, TransportUnitEffectModule>(coroutineTaskManager, modules);
        modules.AutoRegister<IFamiliarModule, FamiliarModule>(unit.FamiliarUnlock, modules);
        modules.AutoRegister<IExplorerModule, ExplorerModule>(modules);
        modules.AutoRegister<ISelectionModule, TransportSelectionModule>(modules);
    }

    private void EnterExplorer(IExplorerUnit unit)
    {
        // Exit comes before the removals below, while the abilities and buffs are still
        // registered.
        modules.Get<IBattleModule>()?.Exit(false);
        modules.Register<IAbilityModule>(null);
        modules.Register<IBuffModule>(null);
        modules.Register<IBattleModule>(null);
        // The maximum goes in as a formula because it follows the level outside battle;
        // EnterBattle takes it from the battle data instead.
        modules.AutoRegister<IHealthModule, ExplorerHealthModule>(unit.CurrentHp, unit.StaticData.HpMax, modules);
        modules.AutoRegister<IExplorerModule, ExplorerModule>(modules);
    }

    private void EnterBattle(IUnitBattleData battleData)
    {
        // A buff module still present marks a unit that is already in battle, since EnterExplorer
        // and RemoveGameplayModules both remove it. Removing it here disposes it before its
        // successor is built; AutoRegister alone would build the new one first and dispose the old
        // one afterwards.
        if (modules.Get<IBuffModule>() != null)
        {
            // It has changed its slot in this battle, and its old buffs are gone.
            modules.Register<IBuffModule>(null);
            modules.Get<IPersonageUIModel>()?.ChangeMode(false);
        }

        // The explorer module and the battle modules exclude each other: EnterExplorer removes the
        // battle, ability and buff modules, and this line does the reverse.
        modules.Register<IExplorerModule>(null);
        modules.AutoRegister<IBuffModule, BuffModule>(battleData.Buffs, modules);
        modules.AutoRegister<IAbilityModule, UnitAbilityModule>(battleData.Abilities, coroutineTaskManager, modules);
        modules.AutoRegister<IHealthModule, BattleHealthModule>(battleData.CurrentHp, battleData.MaxHp, modules);
        modules.AutoRegister<IBattleModule, UnitBattleModule>(() => battleData.Initiative, coroutineTaskManager, modules);
    }
}
