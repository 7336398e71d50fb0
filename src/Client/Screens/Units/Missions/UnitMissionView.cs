/*
 * Follows a unit's mission counter and shows the mission it points to. SetData subscribes
 * UpdateCounter, which has GetState turn the counter into a state and fills in the details just
 * for a running mission.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>A unit's current story mission, with the progress through all of them and the zone in which it takes place.</summary>
public sealed class UnitMissionView : BaseElement
{
    private readonly Bar _expBar = null!;
    private readonly LogicTextComponent _count = null!;
    private readonly LogicTextComponent _missionDescription = null!;
    private readonly GoMissionElement _goToWidget = null!;
    private readonly StateTransitionContainer _container = null!;
    private IUnit _unit = null!;

    public enum State
    {
        Complete = 0,
        Running = 1,
        Disable = 2,
    }

    public void SetData(int unitId)
    {
        Dispose();
        var model = Handler.UnitsModel.Get(unitId);
        // Stored before the subscription, because UpdateCounter and GetState read it.
        _unit = model.Unit;
        DisposableList.Add(model.Data!.MissionCounter.Subscribe(UpdateCounter));
    }

    /// <summary>
    /// The empty case is tested first, or a unit without missions would count as Complete, with 0
    /// equal to 0.
    /// </summary>
    public State GetState(int counter) => _unit.Missions.Count == 0 ? State.Disable : counter == _unit.Missions.Count ? State.Complete : State.Running;

    public void UpdateCounter(int counter)
    {
        var state = GetState(counter);
        _container.SetState(state);
        // If no mission has the counter as its number, the state is still set but the details stay
        // as they were.
        if (state != State.Running || _unit.Missions.Values.FirstOrDefault(mission => mission.Number == counter) is not { } current)
        {
            return;
        }

        // Counter 2 of 5 missions gives 0.4; Running rules out a count of zero.
        _expBar.Value = (float)counter / _unit.Missions.Count;
        _missionDescription.SetArgs(current.Description);
        _count.SetArgs(counter, _unit.Missions.Count);
        _goToWidget.SetStage(current.StageId);
    }
}
