/*
 * Shows a unit's missions as a fixed row of slots and lets the player claim the finished ones.
 * OnIniting creates the slots from the pool, and FillSlot asks the model whether each is open,
 * delivered or without a mission. A claim goes to the model's MissionComplete, which calls back
 * OnClaimed for the drop, the cheer and the new count. OnHiding destroys the slots and the figure
 * again.
 */
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>A traveller's missions, one postcard for each that is not claimed yet.</summary>
public sealed class UnitMissionsScreen : BaseWindow<UnitMissionsModel>
{
    private const string FigureTemplateEnding = "_mission";

    private readonly RectTransform _unitViewPlace = null!;
    private readonly LogicTextComponent _title = null!;
    private readonly LogicTextComponent _missionsProgress = null!;
    private readonly SimplePool _pool = null!;
    private readonly DropGetter _dropGetter = null!;
    private readonly UnitFigure _ground = null!;

    // Destroying a slot also stops its fade.
    private readonly List<SceneObject> _created = [];
    private ViewDataHandler _handler = null!;
    private UnitMissionsModel _model = null!;
    private SceneObject? _figure;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(UnitMissionsModel model)
    {
        // Kept first, since ShowProgress and FillSlot both read it.
        _model = model;
        var unit = _handler.UnitsModel.Get(model.GetUnitId()).Unit;
        _title.SetArgs(unit.Title);
        ShowProgress();
        for (var index = 0; index < model.GetTotalSlots(); index++)
        {
            _created.Add(_pool.CreateInstance(index, FillSlot, _pool.Object).gameObject);
        }

        _ground.SetUnit(unit);
        // The figure stays null if no template has this name, so its later uses all check for
        // null.
        _figure = _handler.GetGameObject(unit.OrvanId + FigureTemplateEnding)?.Create(_unitViewPlace.Object);
    }

    protected override void OnHiding(Action callback)
    {
        _figure?.Destroy();
        // The slots are destroyed before the list is cleared, because the list is what this screen
        // knows them by.
        _created.ForEach(slot => slot.Destroy());
        _created.Clear();
        base.OnHiding(callback);
    }

    private void FillSlot(int index, IInitItemView item)
    {
        // The pool counts from 0 and the missions' slots from 1, so index 0 fills slot 1 and index
        // 9 fills slot 10.
        var slot = index + 1;
        var view = item.GetItemComponent<UnitMissionsScreenItemView>();
        // The active list leaves out claimed missions, so HasMission is needed to tell a delivered
        // slot from one that never had a mission.
        if (!_model.GetActiveMissions().Contains(slot))
        {
            view.ShowEmpty(isDelivered: _model.HasMission(slot));
            return;
        }

        var status = _model.GetMissionStatus(slot);
        view.Show(status, claim: () => _model.MissionComplete(status.TaskId, OnClaimed), goTo: () => _model.MissionGoTo(status.TaskId));
    }

    /// <summary>
    /// MissionComplete calls this after its command to complete the task, so the progress is
    /// counted anew only then.
    /// </summary>
    private void OnClaimed()
    {
        _dropGetter.Drop();
        _figure?.Get<LivingFigure>()?.Cheer();
        ShowProgress();
    }

    /// <summary>
    /// Claimed missions are the total less the active ones: 7 missions with 4 still active show 3
    /// of 7.
    /// </summary>
    private void ShowProgress() => _missionsProgress.SetArgs(_model.GetTotalMissions() - _model.GetActiveMissions().Count, _model.GetTotalMissions());
}
