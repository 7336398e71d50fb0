/*
 * Fills one slot for each ordered stage of a zone and keeps the slots' state containers by stage
 * id, so that the selection can move later without a refill. SetData must come first: it stores
 * the model that FillSlot and GetState read, then passes the model's selected stage to
 * SetSelected.
 */
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>The scrolled picture of a zone, with one slot per stage in play order.</summary>
public sealed class ZoneContent : Component
{
    private readonly StaticContainerHandler _staticContainerHandler = null!;
    private readonly Dictionary<int, StateTransitionContainer> _containers = [];
    private ISelectionZoneModel _model = null!;
    private int _selected;

    public enum State
    {
        Locked = 0,
        Progress = 1,
        Complete = 2,
        CompleteFull = 3,
        Spec = 4,
        Units = 5,
        Transfer = 6,
        ComingSoon = 7,
    }

    public enum SelectedState
    {
        NoSelected = 0,
        Selected = 1,
        NoCurrent = 2,
        Current = 3,
    }

    /// <summary>The selected slot with the space above and below it: scrolling this into view centres the slot. Null without a slot.</summary>
    public RectTransform? SelectedArea => _containers.GetValueOrDefault(_selected)?.Object.Find("surroundings")?.Get<RectTransform>();

    public void SetData(ISelectionZoneModel model)
    {
        _model = model;
        // Slots of the previous filling must not stay reachable by id, or SetSelected and
        // SelectedArea could find them.
        _containers.Clear();
        _staticContainerHandler.SetData(model.OrderedStages, FillSlot);
        SetSelected(model.SelectedStageId.Value);
    }

    /// <summary>
    /// Unmarks the old slot before marking the new one, so selecting the same stage twice still
    /// ends as Selected; an id without a slot is skipped.
    /// </summary>
    public void SetSelected(int selected)
    {
        _containers.GetValueOrDefault(_selected)?.SetState(SelectedState.NoSelected);
        _selected = selected;
        _containers.GetValueOrDefault(_selected)?.SetState(SelectedState.Selected);
    }

    /// <summary>
    /// The first difficulty decides whether the stage counts as done, then the others, then the
    /// mission units. Goals of true and false give Complete; all true give Units until each mission
    /// unit is complete, and CompleteFull at once when there are none.
    /// </summary>
    public State GetState(IStageModel stage)
    {
        if (!stage.CompleteDifficulty[0].Value)
        {
            return stage.IsLocked.Value ? State.Locked : State.Progress;
        }

        if (stage.CompleteDifficulty.Any(goal => !goal.Value))
        {
            return State.Complete;
        }

        return _model.GetMissionUnits(stage.Id).All(_model.IsCompleteMissionUnit) ? State.CompleteFull : State.Units;
    }

    private void FillSlot(int stageId, IInitItemView slot)
    {
        var stage = _model.GetStageModel(stageId);
        slot.GetItemComponent<StageItemView>().SetData(stageId, stage);
        slot.FindItemComponent<StageSpecTargetWidget>()?.SetData(stageId);
        slot.GetItemComponent<ButtonsContainer>().Init(() => _model.SetStage(stageId));
        _containers[stageId] = slot.GetItemComponent<StateTransitionContainer>()
            .SetState(GetState(stage))
            .SetState(SelectedState.NoSelected)
            .SetState(_model.IsZoneCurrent && stageId == _model.Current ? SelectedState.Current : SelectedState.NoCurrent);
    }
}
