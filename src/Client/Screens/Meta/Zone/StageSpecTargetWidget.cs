/*
 * Mirrors one stage's special-goal state into the visual states and, where the template has a
 * timer, hands it that stage's finish time each time the state is reported.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>Shows the state of a stage's special goal and counts down to its end.</summary>
public sealed class StageSpecTargetWidget : BaseWidgetComponent
{
    private readonly StateTransitionContainer _state = null!;
    private readonly TimeComponent? _time = null;
    private IStagesModel _stages = null!;

    [Inject]
    public void Init(IStagesModel stages) => _stages = stages;

    public void SetData(int stageId)
    {
        // Drops the subscription to the previous stage, which would otherwise keep writing into
        // this widget.
        Disposables.Dispose();
        var stage = _stages.GetStage(stageId);
        Disposables.Add(stage.SpecState.Subscribe(state =>
        {
            _state.SetState(state);
            _time?.SetFinishTime(stage.FinishTime);
        }));
    }
}
