using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;

namespace Client.Screens.Meta;

/// <summary>One zone on the world map: whether it is open, holds the story, or has a special goal running.</summary>
public sealed class MapZoneWidget : BaseWidget
{
    /// <summary>The zone's art id.</summary>
    private readonly string _zoneId = "";
    private readonly ZoneItemView _zone = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly Image _specIcon = null!;
    private readonly ColliderInputController _collider = null!;
    private readonly HoverLight _light = null!;
    private IStagesModel _stages = null!;

    public enum State
    {
        Closed = 0,
        Open = 1,
    }

    /// <summary>The first letter of this name is Cyrillic.</summary>
    public enum СurrentState
    {
        Current = 0,
        NoCurrent = 1,
    }

    [Inject]
    public void Init(IStagesModel stages)
    {
        _stages = stages;
        var zoneId = Handler.Zones.Values.First(zone => zone.OrvanId == _zoneId).Id;
        _zone.SetStaticData(zoneId);
        var isOpen = stages.GetZone(zoneId).IsUnlock;
        _state.SetState(isOpen ? State.Open : State.Closed);
        if (isOpen)
        {
            Model.PrepareZone(zoneId, _light);
        }

        _state.SetState(zoneId == stages.CurrentZoneId ? СurrentState.Current : СurrentState.NoCurrent);
        foreach (var stageId in stages.GetOrderedStages(zoneId))
        {
            // A quick run, started from a dialog over the map, can reach the goal.
            Disposables.Add(stages.GetStage(stageId).SpecState.SubscribeToChanges(_ => ShowSpecTask()));
        }

        ShowSpecTask();
    }

    /// <summary>Opens the zone at the stage with the special goal.</summary>
    public void OpenSpecTask() => Model.OpenStage(_stages.GetSpecTaskStage(_zone.Static.Id)!.Value);

    protected override void Init() => _collider.Init(() => Model.OpenZone(_zone.Static.Id));

    private void ShowSpecTask()
    {
        if (_stages.GetSpecTaskStage(_zone.Static.Id) is not { } stageId)
        {
            _state.SetState("DisableSpecTask");
            return;
        }

        ItemViewUtility.SetValue(_specIcon, _stages.GetStage(stageId).Static.OrvanId, ResourceType.SpecialIcon);
        _state.SetState("EnableSpecTask");
    }
}
