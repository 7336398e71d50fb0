using Base;
using Client.Flow;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Engine.Loop;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Contracts;

namespace Client.Screens.Meta;

public interface IAutowinModel
{
    /// <summary>The stage's tries left today.</summary>
    IObservableValue<int> TryCount { get; }

    /// <summary>The rewards of the last auto-win; null before the first and after buying tries.</summary>
    IObservableValue<IReadOnlyList<DropEntry>?> Drop { get; }

    /// <summary>The experience that the player gained together with <see cref="Drop"/>.</summary>
    int PlayerExperience { get; }

    /// <summary>What the travellers gained together with <see cref="Drop"/>. Those at the player's level gain nothing and are not listed.</summary>
    IReadOnlyList<TravellerExperience> TeamExperience { get; }

    /// <summary>The time until the tries come back. It only runs while none are left.</summary>
    IObservableValue<TimeSpan> RefreshCooldownTime { get; }

    void Autowin(int tryCount);

    /// <summary>Buys the day's tries back.</summary>
    void Refresh();

    IPrice? GetRefreshCost();

    IPrice? GetTryCost();
}

/// <param name="NewLevel">The level that the traveller has reached, if it is a new one.</param>
public readonly record struct TravellerExperience(int UnitId, int Gain, int? NewLevel);

/// <summary>The window model of the quick run.</summary>
public sealed class AutowinModel : BaseWindowModel<AutowinModel>, IAutowinModel
{
    private readonly ObservableValue<int> _tryCount = new(0);
    private readonly ObservableValue<IReadOnlyList<DropEntry>?> _drop = new(null);
    private readonly ObservableValue<TimeSpan> _cooldown = new(TimeSpan.Zero);
    private IClientLogicContext _context = null!;
    private ITransactionService _transaction = null!;
    private ITimeModel _timeModel = null!;
    private ICoroutineProvider _coroutines = null!;
    private DropCalculator _dropCalculator = null!;
    private int _selectedStageId;
    private IDisposable? _countdown;

    public IObservableValue<int> TryCount => _tryCount;

    public IObservableValue<IReadOnlyList<DropEntry>?> Drop => _drop;

    public int PlayerExperience { get; private set; }

    public IReadOnlyList<TravellerExperience> TeamExperience { get; private set; } = [];

    public IObservableValue<TimeSpan> RefreshCooldownTime => _cooldown;

    private IEnumerable<IUnitDataClient> Team => _context.State.UnitsState.Roster()
        .Where(unit => _context.State.UnitsState.LastTeam.GetValueOrDefault(unit.Id) > 0);

    private IStageDataClient Stage => _context.State.ExplorerState.Stages[_selectedStageId];

    [Inject]
    public void Init(IClientLogicContext context, ITransactionService transaction, ITimeModel time, ICoroutineProvider coroutines, DropCalculator drop)
    {
        _context = context;
        _transaction = transaction;
        _timeModel = time;
        _coroutines = coroutines;
        _dropCalculator = drop;
    }

    public void Init(int selectedStageId)
    {
        _selectedStageId = selectedStageId;
        _drop.Value = null;
        // The state is followed, so tries that come back at midnight appear without a purchase.
        Disposables.Add(Stage.DailyNumber.Subscribe(SetTries));
    }

    public void Autowin(int tryCount)
    {
        LockInputWindow(true);
        DropEntry[] gains = [];
        var announcement = ShowNewUnitScenario.FromNow(_context.State);
        var old = Team.ToDictionary(unit => unit.Id, unit => (Exp: unit.Exp.Value, Level: unit.Level.Value));
        _transaction.Execute(new AutowinScenario(_selectedStageId, tryCount), _ =>
        {
            _drop.Value = gains;
            LockInputWindow(false);
            _transaction.Execute(announcement);
        });
        // Read before the scenario ends: by the end of the frame a level-up may have added its presents.
        gains = [.. _dropCalculator.SumDrop];
        PlayerExperience = _dropCalculator.Exp;
        TeamExperience =
        [
            // A traveller that has just come may stand in the team already.
            .. Team.Where(unit => old.ContainsKey(unit.Id)).Select(unit => new TravellerExperience(
                    unit.Id, unit.Exp.Value - old[unit.Id].Exp, unit.Level.Value > old[unit.Id].Level ? unit.Level.Value : null))
                .Where(unit => unit.Gain > 0 || unit.NewLevel != null),
        ];
    }

    public void Refresh()
    {
        _context.Commands.RefreshDaily(_selectedStageId);
        _drop.Value = null;
    }

    public IPrice? GetRefreshCost() => _context.State.SettingsState.GetPriceRefresh(Stage.RefreshNumber.Value);

    public IPrice? GetTryCost() => _context.Static.ExplorerStatic.Stages[_selectedStageId].Price;

    public override void Dispose()
    {
        base.Dispose();
        _countdown?.Dispose();
    }

    private void SetTries(int tries)
    {
        _countdown?.Dispose();
        _tryCount.Value = tries;
        _countdown = tries < 1 ? _coroutines.StartCoruntine(ResetCooldownTimer()) : null;
    }

    private IEnumerator<Wait?> ResetCooldownTimer()
    {
        while (true)
        {
            _cooldown.Value = TimeSpan.FromSeconds(_timeModel.DailySeconds);
            yield return Wait.RealSeconds(1);
        }
    }
}
