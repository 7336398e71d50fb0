/*
 * Fills the letter window from the model's unit id: two views of the unit, its story text and the
 * mission panel.
 */
using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>A letter about a traveller, and the story mission if one is running.</summary>
public sealed class UnitMissionScreen : BaseWindow<UnitInfoHistoryModel>
{
    private const string StoryLabelPrefix = "units_story_";

    private readonly UnitItemView _itemView = null!;
    private readonly UnitItemView _letter = null!;
    private readonly UnitMissionView _mission = null!;
    private readonly LogicTextComponent _story = null!;

    protected override void OnIniting(UnitInfoHistoryModel model)
    {
        // SetStatic fills the view and also gives access to the unit, whose OrvanId completes the
        // label's key.
        _story.SetLabel(StoryLabelPrefix + _itemView.SetStatic(model.Id).Unit.OrvanId);
        _letter.SetStatic(model.Id);
        _mission.SetData(model.Id);
        // The mission view subscribes to the unit's counter, so it is handed over to be released
        // with the window.
        Disposable.Add(_mission);
    }
}
