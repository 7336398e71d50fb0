using Base;
using Client.Framework.Widgets;
using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Counters.Core;

namespace Client.Models;

/// <summary>What all client models share: the logic and its sandbox, price checks, drop previews and badges.</summary>
public sealed class ModelHelper : IDisposable
{
    private readonly IClientLogicContext _context;
    private readonly IEmulateLogicContext _emulate;
    private readonly IDisposable _scorerSubscription;
    private readonly IDisposable _battleSubscription;

    public ModelHelper(IClientLogicContext context, IEmulateLogicContext emulate, ICounterService service)
    {
        _context = context;
        _emulate = emulate;
        Drop = new EmulateDropCalculator(emulate.State);
        Service = service;
        Formula = context.Logic.GetStateFormula();
        _scorerSubscription = State.ScorersState.Values.SubscribeToWrites((_, _) => UpdateScorer());
        _battleSubscription = State.BattleState.Data.SubscribeToChanges(_ => UpdateScorer());
    }

    /// <summary>Raised whenever one of the player's scorers is written, and when a battle begins or ends.</summary>
    public event Action? Update;

    public EmulateDropCalculator Drop { get; }

    public ICounterService Service { get; }

    public IFormulaLogic Formula { get; }

    public IStaticData Static => _context.Static;

    public IStateData State => _context.State;

    public ILogicAPI Logic => _context.Logic;

    public ILogicAPI EmulateLogic => _emulate.Logic;

    public IEmulateStateData EmulateState => _emulate.State;

    /// <summary>
    /// Whether the player can pay all prices together. Each amount is truncated before those of one money are summed.
    /// False during a battle for a unit that isn't fighting: the logic cannot calculate for it then.
    /// </summary>
    public bool GetAvailablePrice(int unitId, IEnumerable<IPrice> prices) => Formula.CanCalculateFor(unitId) && prices
        .GroupBy(price => price.MoneyType)
        .All(money => GetScorer(GetMoney(money.Key).ScorerId) >= money.Sum(price => (int)Logic.Calculate(price.Value, unitId)));

    public IMoney GetMoney(int moneyType) => Static.ScorerStatic.Moneys.GetValueOrDefault(moneyType) ?? ErrorStaticEntity.ReportMoney(moneyType);

    public int GetScorer(int scorerId) => (int)State.ScorersState.Values.GetValueOrDefault(scorerId);

    /// <summary>Checks a condition that concerns no particular unit.</summary>
    public bool Holds(ICondition? condition) => Logic.CheckUnit(condition, 0);

    /// <summary>Lights or clears a badge. Its path consists of <see cref="CounterNodeId"/> values and record ids.</summary>
    public void SetBadge(bool isLit, params ReadOnlySpan<object> path)
    {
        var id = CounterCreator.Builder;
        foreach (var node in path)
        {
            id = id.AddNode($"{node}");
        }

        Service.SetValue(id.Build(), isLit ? 1 : 0);
    }

    /// <summary>Everything that an impact can give: it runs in the sandbox with every random branch taken, and is rolled back.</summary>
    /// <param name="prepare">Changes the sandbox before the impact runs.</param>
    public IReadOnlyList<DropEntry> PreviewDrop(IImpact? impact, Action<IEmulateStateData>? prepare = null)
    {
        var certain = PreviewDrop(impact, new ImpactContext { SkipsRandom = true }, prepare).Select(drop => (drop.Type, drop.Id)).ToHashSet();
        return PreviewDrop(impact, new ImpactContext { IsAllRandom = true, NoDublicate = true, ExecutedIds = [] }, prepare)
            .ConvertAll(drop => drop with { IsChance = !certain.Contains((drop.Type, drop.Id)) });
    }

    /// <summary>Returns a test for the drop entries of one item, unit or money. A money is given by its money id.</summary>
    public Func<DropEntry, bool> MatchDrop(int id, DropType drop)
    {
        var entryId = drop switch
        {
            DropType.Inventory or DropType.Shard => id,
            DropType.Money => Static.ScorerStatic.Moneys.GetValueOrDefault(id)?.ScorerId,
            _ => throw new ArgumentOutOfRangeException(nameof(drop), drop, null),
        };
        return entry => entry.Type == drop && entry.Id == entryId;
    }

    public void EmulateBackState() => _emulate.BackState();

    public void UpdateScorer() => Update?.Invoke();

    public void Dispose()
    {
        _scorerSubscription.Dispose();
        _battleSubscription.Dispose();
    }

    private List<DropEntry> PreviewDrop(IImpact? impact, ImpactContext context, Action<IEmulateStateData>? prepare)
    {
        try
        {
            Drop.Refresh();
            EmulateState.LogState.IsBlock = true;
            prepare?.Invoke(EmulateState);
            EmulateLogic.ExecuteImpact(impact, context, checkCondition: false);
            Drop.UpdateEmulateDrop();
            return [.. Drop.AllDrop];
        }
        finally
        {
            EmulateBackState();
        }
    }
}
