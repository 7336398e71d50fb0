using Client.Framework.Widgets;

namespace Client.Screens.Units;

/// <summary>Names the zone of a story mission's stage. It only informs: a click leads nowhere.</summary>
public sealed class GoMissionElement : BaseWidgetComponent
{
    private readonly StatViewComponent _view = null!;

    /// <summary>Shows the unit's first story mission, or hides the element if it has none.</summary>
    public void SetUnit(int unitId)
    {
        var mission = Handler.UnitStatic.Units[unitId].Missions.Values.FirstOrDefault();
        Object.SetActive(mission != null);
        if (mission != null)
        {
            SetStage(mission.StageId);
        }
    }

    public void SetStage(int stageId)
    {
        var zone = Handler.Zones[Handler.Explorer.StaticStatic.Stages[stageId].ZoneId];
        _view.SetData(zone.Title, null, zone.OrvanId);
    }

    public void Click()
    {
    }
}
