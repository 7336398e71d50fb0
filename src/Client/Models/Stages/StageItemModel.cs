using Base;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;
using TurnBasedLogic.Core;

namespace Client.Models;

/// <summary>Follows the state record of one stage. A stage without a record counts as locked.</summary>
public sealed class StageItemModel : IStageModel, IDisposable
{
    private readonly ZoneItemModel _zone;
    private readonly ModelHelper _helper;
    private readonly GameLoop _loop;
    private readonly HostEnvironment _environment;
    private readonly ObservableValue<bool>[] _goals = [.. HardCodeIds.ScorerStars.Select(_ => new ObservableValue<bool>(false))];
    private readonly ObservableValue<bool> _isLocked = new(true);
    private readonly ObservableValue<int> _triesLeft = new(0);
    private readonly ObservableValue<SpecTargetState> _specState = new(SpecTargetState.Disable);
    private readonly IDisposable _recordSubscription;
    private readonly DisposableList _fieldSubscriptions = [];
    private readonly DisposableList _specTimer = [];
    private IStageDataClient? _record;

    public StageItemModel(IStage stage, ZoneItemModel zone, ModelHelper helper, GameLoop loop, HostEnvironment environment)
    {
        Static = stage;
        _zone = zone;
        _helper = helper;
        _loop = loop;
        _environment = environment;
        _recordSubscription = helper.State.ExplorerState.GetStagesProperty(Id).Subscribe(Follow);
    }

    public IReadOnlyList<DropEntry> PossibleDrop { get; private set; } = [];

    public IReadOnlyList<IObservableValue<bool>> CompleteDifficulty => _goals;

    public IObservableValue<bool> IsLocked => _isLocked;

    public IObservableValue<int> DailyNumbler => _triesLeft;

    public int Id => Static.Id;

    public IStage Static { get; }

    public IObservableValue<SpecTargetState> SpecState => _specState;

    public long FinishTime { get; private set; }

    public IPrice? RefreshDailyPrice => _helper.State.SettingsState.GetPriceRefresh(_record?.RefreshNumber.Value ?? 0);

    /// <summary>Runs the auto-win script in the sandbox with every random branch taken.</summary>
    public void RefreshPossibleDrop() => PossibleDrop = _helper.PreviewDrop(Static.ImpactAutowin, state =>
    {
        state.ExplorerState.IsRun = true;
        state.ExplorerState.StageId = Id;
    });

    public void Dispose()
    {
        _recordSubscription.Dispose();
        _fieldSubscriptions.Dispose();
        _specTimer.Dispose();
    }

    public override string ToString() => $"id = {Id} IsLocked = {IsLocked.Value}";

    private void Follow(IStageDataClient? record)
    {
        _fieldSubscriptions.Dispose();
        _specTimer.Dispose();
        _record = record;
        foreach (var (goal, label) in _goals.Zip(HardCodeIds.ScorerStars))
        {
            _fieldSubscriptions.Add(GetScorer(label).Subscribe(value => goal.Value = value > 0));
        }

        if (record == null)
        {
            _isLocked.Value = true;
            _triesLeft.Value = 0;
            return;
        }

        _fieldSubscriptions.Add(record.IsUnlock.Subscribe(SetUnlocked));
        _fieldSubscriptions.Add(record.DailyNumber.Subscribe(tries => _triesLeft.Value = tries));
        var endTime = GetScorer(HardCodeIds.SpecialGoalEndtime);
        if (GetScorer(HardCodeIds.SpecialGoalComplete).Value > 0)
        {
            _specState.Value = SpecTargetState.Complete;
        }
        else
        {
            RestartSpecTimer(endTime.Value);
        }

        // Also after a completed goal: a new day may bring the same stage a new one.
        _fieldSubscriptions.Add(endTime.SubscribeToChanges(RestartSpecTimer));
    }

    private IObservableValue<long?> GetScorer(string label) => _record != null && _helper.State.ScorersState.GetScorer(label) is { } scorer
        ? _record.GetValuesProperty(scorer.Id)
        : new ObservableValue<long?>(null);

    private void SetUnlocked(bool isUnlocked)
    {
        if (isUnlocked)
        {
            _zone.UnlockZone();
        }

        _isLocked.Value = !isUnlocked;
    }

    private void RestartSpecTimer(long? endTime)
    {
        _specTimer.Dispose();
        FinishTime = endTime ?? 0;
        _specTimer.Add(_loop.Start(RunSpecTimer()));
    }

    private IEnumerator<Wait?> RunSpecTimer()
    {
        // The command that set the end time may also reset the completion; its view updates finish first.
        yield return Wait.EndOfFrame;
        if (_environment.Now < FinishTime)
        {
            _specTimer.Add(GetScorer(HardCodeIds.SpecialGoalComplete)
                .Subscribe(value => _specState.Publish(value > 0 ? SpecTargetState.Complete : SpecTargetState.Progress)));
            yield return Wait.Until(() => _environment.Now >= FinishTime);
        }

        _specTimer.Dispose();
        _specState.Value = SpecTargetState.Disable;
    }
}
