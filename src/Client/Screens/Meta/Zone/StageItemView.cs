/*
 * Fills a stage's card from its static data and its model. Both SetData overloads end in
 * SetStateData, which keeps the model, refills the drops and sets the goals and stars. UpdateDrop
 * reads that kept model, so with a drop container it needs one of those calls first.
 */
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>The card of a stage: its texts and picture, the goals reached and what it may drop. Every part is optional.</summary>
public sealed class StageItemView : BaseElement
{
    private readonly StageStaticView _staticView = new();
    private readonly SimpleStarsComponent? _stars = null;

    /// <summary>For the goal, then for each star.</summary>
    private readonly StateTransitionContainer[] _completeStars = [];
    private readonly StateTransitionContainer? _state = null;
    private readonly ScrollContainerHandler? _dropContainer = null;
    private IStagesModel _stages = null!;
    private IStageModel _model = null!;
    private IReadOnlyList<int> _needed = [];

    public enum State
    {
        Progress = 0,
        Complete = 1,
    }

    public IStage Static => _staticView.Value;

    [Inject]
    public void Init(IStagesModel stages) => _stages = stages;

    public void SetData(int stageId) => SetData(stageId, _stages.GetStage(stageId));

    /// <summary>
    /// The id picks the static part and the model the rest, so both must belong to the same stage.
    /// </summary>
    public void SetData(int stageId, IStageModel model)
    {
        _staticView.SetData(Handler.Explorer.StagesStatic[stageId]);
        SetStateData(model);
    }

    public void SetStateData(IStageModel model)
    {
        _model = model;
        // Reads _model, so it must follow the assignment.
        UpdateDrop();
        // Zip stops at the shorter list: with 3 views and 4 goals the last goal is not shown, and
        // surplus views keep their state.
        foreach (var (view, goal) in _completeStars.Zip(model.CompleteDifficulty))
        {
            view.SetState(goal.Value ? State.Complete : State.Progress);
        }

        // Skips the goal at index 0: true, true, false, true gives 2 stars.
        _stars?.SetData(model.CompleteDifficulty.Skip(1).Count(star => star.Value));
    }

    public void UpdateDrop()
    {
        if (_dropContainer == null)
        {
            return;
        }

        // The sort is stable, so drops of equal rank keep the model's order. The list is built
        // once because the callback below finds its drop by index.
        var drops = _model.PossibleDrop.OrderBy(drop => GetRank(drop.Type)).ToList();
        _state?.SetState(drops.Count > 0 ? "ShowTitleRewards" : "HideTitleRewards");
        _dropContainer.SetArrayData(drops, (index, item) =>
        {
            var view = item.GetItemComponent<DropComponent>();
            view.SetData(drops[index].Id, drops[index].Type, drops[index].Count);
            view.SetNeeded(_needed.Contains(drops[index].Id));
            view.SetChance(drops[index].IsChance);
        });
    }

    /// <summary>Marks these drops from the next fill on.</summary>
    public void SetNeededDrops(IEnumerable<int> ids) => _needed = [.. ids];

    /// <summary>
    /// Lower ranks come first, so a type not named here stands before money.
    /// </summary>
    private static int GetRank(DropType type) => type switch
    {
        DropType.Money => 1,
        DropType.Inventory => 2,
        DropType.Shard => 3,
        _ => 0,
    };
}
