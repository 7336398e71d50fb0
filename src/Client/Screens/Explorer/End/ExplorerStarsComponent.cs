using Base;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>Announces the goal, each star and the special goal when they are reached during a run, one after another.</summary>
public sealed class ExplorerStarsComponent : BaseWidget
{
    private const float NoticeSeconds = 3.1f;

    private readonly StateTransitionContainer _state = null!;
    private readonly LogicTextComponent _descriptionTarget = null!;
    private readonly LogicTextComponent _descriptionStars = null!;
    private readonly LogicTextComponent _descriptionSpecTarget = null!;
    private readonly Image _specIcon = null!;
    private readonly Queue<Action> _notices = [];
    private ExplorerFacade _explorer = null!;
    private float _secondsLeft;

    private enum State { None, Target, Stars, SpecTarget }

    /// <summary>Runs after <see cref="Init()"/>, so the subscriptions start here.</summary>
    [Inject]
    public void Init(IStagesModel stages, ExplorerFacade explorer)
    {
        _explorer = explorer;
        if (Handler.Explorer.StageId.Value == -1)
        {
            return;
        }

        var stage = stages.GetStage(Handler.Explorer.StageId.Value);
        _descriptionSpecTarget.SetArgs(stage.Static.SpecDiscription ?? "");
        AnnounceWhen(stage.SpecState, SpecTargetState.Complete, () => ShowSpecialGoal(stage.Static));
        foreach (var (index, isReached) in stage.CompleteDifficulty.Index())
        {
            AnnounceWhen(isReached, true, () => ShowGoal(stage.Static, index));
        }
    }

    // A click on the notice has no action.
    public void OnClick()
    {
    }

    protected override void Init()
    {
        _notices.Clear();
        _secondsLeft = 0;
        _state.SetState(State.None);
    }

    protected override void OnUpdate()
    {
        if (!Handler.Explorer.IsRun.Value)
        {
            // The end window lists the same goals and would cover the notices.
            Init();
        }
        else if (_explorer.Controller.HasCutScene)
        {
            // A talk covers the notices, such as the one in which a found letter is read.
        }
        else if (_secondsLeft > 0)
        {
            _secondsLeft -= Object.Loop.Time.Delta;
            if (_secondsLeft <= 0)
            {
                _state.SetState(State.None);
            }
        }
        else if (_notices.TryDequeue(out var show))
        {
            _secondsLeft = NoticeSeconds;
            show();
        }
    }

    // What was reached before the run is not announced.
    private void AnnounceWhen<T>(IObservableValue<T> progress, T reached, Action show)
    {
        var isAnnounced = Equals(progress.Value, reached);
        Disposables.Add(progress.Subscribe(value =>
        {
            if (!isAnnounced && Equals(value, reached))
            {
                isAnnounced = true;
                _notices.Enqueue(show);
            }
        }));
    }

    private void ShowGoal(IStage stage, int index)
    {
        string?[] descriptions = [stage.GoalDescription, stage.Star1Description, stage.Star2Description, stage.Star3Description];
        (index == 0 ? _descriptionTarget : _descriptionStars).SetArgs(descriptions.ElementAtOrDefault(index) ?? "");
        _state.SetState(index == 0 ? State.Target : State.Stars);
    }

    private void ShowSpecialGoal(IStage stage)
    {
        ItemViewUtility.SetValue(_specIcon, stage.OrvanId, ResourceType.SpecialIcon);
        _state.SetState(State.SpecTarget);
    }
}
