/*
 * Reads a unit's values from its live data and turns changes of that data into calls to other
 * modules and controllers. The constructor subscribes to the level and the state, and Dispose ends
 * both subscriptions, which the container triggers when the module is replaced or removed.
 * Siblings are looked up when a change arrives, since they come and go with the unit's state.
 */
using Base;
using Client.Battle;
using Client.Explorer;
using Client.Hud;
using Client.Scenes;
using CoreGameplay;

namespace Client.Personages;

/// <summary>A unit's parameters. It also reacts to the unit's level-ups, its death and its moves to and from the reserve.</summary>
public class UnitParametersModule : IParametersModule, IDisposable
{
    private const int AssistSlot = 4;

    private readonly IExplorerUnit _data;
    private readonly ModuleContainer _modules;
    private readonly IDisposable _levelUpSubscriber;
    private readonly IDisposable _stateSubscriber;

    public UnitParametersModule(IExplorerUnit data, ModuleContainer modules)
    {
        _data = data;
        _modules = modules;
        // A unit without an overlay, such as one in the reserve, levels up without showing it.
        _levelUpSubscriber = data.Level.SubscribeToChanges(level => modules.Get<IPersonageUIModel>()?.LevelUp(level));
        _stateSubscriber = data.StateData.SubscribeToChanges(OnStateChanged);
    }

    public int Id => _data.Id;

    public int Slot => _data.StateData.Value.Slot;

    public int Level => _data.Level.Value;

    public string OrvanId => _data.StaticData.OrvanId ?? "";

    public int Rarity => 0;

    public int FormationIndex { get; set; }

    /// <summary>
    /// Slot 0 or lower means the reserve; slot 4 is the assist unit, which does not count as
    /// reserved.
    /// </summary>
    public bool IsReserved => Slot < 1;

    public bool IsHelper => Slot == AssistSlot;

    public bool IsBoss => false;

    public bool IsLeave => false;

    public void Dispose()
    {
        _stateSubscriber.Dispose();
        _levelUpSubscriber.Dispose();
    }

    private void OnStateChanged(UnitStateData stateData)
    {
        // States not listed here cause no reaction.
        switch (stateData.State)
        {
            case UnitState.Death:
                Die();
                break;
            case UnitState.Reserve:
                IIC.Get<IUnitsControl>().Remove(Id, true, false);
                break;
            case UnitState.Live:
                IIC.Get<IUnitsControl>().Restore(Id);
                break;
        }
    }

    // While the curtain opens or closes on a battle, the unit's modules may not match the battle's state yet.
    private void Die()
    {
        // The battle module gets the death only if it exists and the battle is not in NonActive.
        // Otherwise the explorer module gets it, and if that is missing too, nothing happens.
        if (IIC.Get<IBattleController>().State != BattleStateType.NonActive && _modules.Get<IBattleModule>() is { } battle)
        {
            battle.Death();
        }
        else
        {
            _modules.Get<IExplorerModule>()?.Death();
        }
    }
}
