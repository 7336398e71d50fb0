using Base;
using Client.Framework.Widgets;
using Engine.Loop;
using RiziVuder.Logic.Static;
using Systems.Common;
using TurnBasedLogic.Core;

namespace Client.Models;

/// <summary>The prices, countdowns and badge of one gacha. It refreshes itself when a countdown ends or another price applies.</summary>
public sealed class GachaItemModel : IGachaItemModel, IDisposable
{
    private readonly ModelHelper _helper;
    private readonly ObservableValue<GachaState> _state = new(GachaState.Free);
    private readonly DisposableList _balanceSubscriptions = [];
    private readonly Countdown _untilFree;
    private readonly Countdown _untilEnd;

    public GachaItemModel(int id, ModelHelper helper, GameLoop loop, HostEnvironment environment)
    {
        _helper = helper;
        _untilFree = new Countdown(loop, environment, InvokeRefresh);
        _untilEnd = new Countdown(loop, environment, InvokeRefresh);
        Static = helper.Static.InventoryStatic.GachaItems[id];
        InvokeRefresh();
        helper.Update += RefreshChangedPrice;
    }

    public IObservableValue<GachaState> State => _state;

    public IUniversalPrice? One { get; private set; }

    public IUniversalPrice? Ten { get; private set; }

    public int Seconds => _untilFree.Seconds;

    public IGacha Static { get; }

    public int EndSeconds => _untilEnd.Seconds;

    public IReadOnlyList<DropEntry> PossibleDrop { get; private set; } = [];

    public void InvokeRefresh()
    {
        _balanceSubscriptions.Dispose();
        var isVisible = _helper.Holds(Static.Visibility);
        One = isVisible ? GetPrice(Static.Prices1) : null;
        Ten = isVisible ? GetPrice(Static.Prices10) : null;
        if (One != null)
        {
            _untilEnd.Set((int)_helper.Formula.Calculate(Static.EndTime));
            _untilFree.Set((int)_helper.Formula.Calculate(Static.StartFreeTime));
        }

        foreach (var price in One is { IsNotify: true } ? One.Prices.Values : [])
        {
            _balanceSubscriptions.Add(BalanceOf(price).SubscribeToChanges(_ => UpdateBadge()));
        }

        UpdateBadge();
        // Last, and also when unchanged: subscribers read the prices and countdowns.
        _state.Publish(One switch
        {
            null => GachaState.Disable,
            { Prices.Count: 0 } => GachaState.Free,
            _ => GachaState.Prices,
        });
    }

    public void InvokeRefreshDrop() => PossibleDrop = _helper.PreviewDrop(Static.Impact);

    /// <summary>The entry with the lowest key whose condition holds.</summary>
    public IUniversalPrice? GetPrice(IReadOnlyDictionary<int, IUniversalPrice> prices) =>
        prices.OrderBy(entry => entry.Key).Select(entry => entry.Value).FirstOrDefault(price => _helper.Holds(price.Condition));

    public void Dispose()
    {
        _helper.Update -= RefreshChangedPrice;
        _balanceSubscriptions.Dispose();
        _untilFree.Dispose();
        _untilEnd.Dispose();
    }

    // The countdown alone can miss the free draw: it may end just before the daily reset runs.
    private void RefreshChangedPrice()
    {
        if (One != null && (GetPrice(Static.Prices1) != One || _untilFree.IsTooLong))
        {
            InvokeRefresh();
        }
    }

    private void UpdateBadge()
    {
        var isLit = One is { Prices.Count: 0 } || (One is { IsNotify: true } && One.Prices.Values.All(IsCovered));
        _helper.SetBadge(isLit, CounterNodeId.GachaContainer, Static.Id);
    }

    private bool IsCovered(IPrice price) => _helper.Formula.Calculate(price.Value) <= (BalanceOf(price).Value ?? 0);

    private IObservableValue<long?> BalanceOf(IPrice price) => _helper.State.ScorersState.GetValuesProperty(_helper.GetMoney(price.MoneyType).ScorerId);

    /// <summary>Counts down to 0 by the wall clock and then calls back. Setting it while it runs only changes the count.</summary>
    private sealed class Countdown(GameLoop loop, HostEnvironment environment, Action finished) : IDisposable
    {
        private Routine? _routine;
        private long _end;
        private int _length;

        /// <summary>Without the second that is running.</summary>
        public int Seconds => (int)Math.Max(0, _end - environment.Now - 1);

        /// <summary>Whether the clock was put back since the start.</summary>
        public bool IsTooLong => _end - environment.Now > _length;

        public void Set(int seconds)
        {
            _length = seconds;
            _end = environment.Now + seconds;
            if (seconds > 0)
            {
                _routine ??= loop.Start(Run());
            }
        }

        public void Dispose() => _routine?.Stop();

        private IEnumerator<Wait?> Run()
        {
            while (environment.Now < _end)
            {
                yield return Wait.RealSeconds(1);
            }

            _routine = null;
            finished();
        }
    }
}
