/*
 * Shows its object only while some task belongs to the unit, can be acted on and is not complete,
 * and passes the remembered unit id to the story model when the player opens the mission.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using Client.Story;

namespace Client.Screens.Units;

/// <summary>The hub's envelope. It is shown while the unit has an available mission that is not claimed yet.</summary>
public sealed class UnitMissionPanel : BaseWidgetComponent, IContext
{
    private readonly UnitStaticView _unit = new();
    private readonly ObservableValue<int> _id = new(0);
    private ITasksModel _tasks = null!;

    public IObservableValue<int> Id => _id;

    [Inject]
    public void Init(ITasksModel tasks) => _tasks = tasks;

    public void SetData(int unitId)
    {
        // A task that has no state yet yields null here, which differs from true, so it counts as
        // not complete.
        var hasMission = _tasks.GetMissionIds.Select(_tasks.Get)
            .Any(task => task.Static.UnitId == unitId && task.IsActable && task.State?.Complete.Value != true);
        Object.SetActive(hasMission);
        if (hasMission)
        {
            _id.Value = unitId;
            _unit.SetData(Handler.UnitStatic.Units[unitId]);
        }
    }

    public void ShowMission() => Model.ShowMission(_id.Value);
}
