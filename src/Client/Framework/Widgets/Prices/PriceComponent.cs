/*
 * Sets up one purchase button for moneys, an advert, real money or nothing to pay. The main
 * SetData and SetReal begin with Reset, then set the state and subscribe to what can change the
 * display; the other SetData overloads only convert their arguments. Click decides later from
 * _advert, _shortfall and _callback as the last setup left them. ShowCost runs again on writes to
 * the scorers, so the shortfall follows the player's balance.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Services;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Framework.Widgets;

/// <summary>Something that is sold for real money.</summary>
public interface IRealPriceItem
{
    /// <summary>The price, formatted by the store.</summary>
    string Price { get; }

    IObservableValue<bool> IsAvailable { get; }
}

/// <summary>The price button. A click runs the action, or shows what money is missing, or shows the advert that pays for it.</summary>
public class PriceComponent : BaseWidgetComponent
{
    private readonly Button? _apply = null;
    private readonly LogicTextComponent? _text = null;
    private readonly StaticContainerHandler _cost = null!;
    private readonly StateTransitionContainer? _state = null;

    /// <summary>Whether its window shows it only after a pause, in which hasty clicks hit nothing.</summary>
    private readonly bool _appearsLate = false;

    private IAdService _adService = null!;
    private Action? _callback;
    /// <summary>
    /// The money that a click reports as missing, or null if the last ShowCost found none. If
    /// several moneys are short, the last one processed stays.
    /// </summary>
    private (int MoneyId, int Missing)? _shortfall;
    private (IAdItem Item, int Count)? _advert;

    public enum State
    {
        Free = 0,
        Money = 1,
        Real = 2,
        Advertising = 3,
    }

    /// <summary>Whether there is something to pay besides moneys.</summary>
    protected virtual bool CostsMore => false;

    [Inject]
    public void Init(IAdService adService) => _adService = adService;

    /// <param name="count">Multiplies the prices; for an advert, the amount that it earns.</param>
    public void SetData(IEnumerable<IPrice>? prices, int count, bool isInteracteble, Action? callback)
    {
        Reset(callback);
        // Must be set before ShowCost, which remembers this value, enables the button while the
        // labels get their colours and then puts it back.
        _apply?.Interactable = isInteracteble;
        IPrice[] all = [.. prices ?? []];
        // Only the first price decides whether this is an advert. Prices after it are then
        // ignored, and so is the balance, since ShowCost is neither called nor subscribed.
        if (all.Length > 0 && _adService.TryGetValue(all[0].MoneyType, out var advert))
        {
            ShowAdvert(advert, count);
            return;
        }

        _state?.SetState(all.Length > 0 ? State.Money : State.Free);
        var byMoney = all.ToLookup(price => price.MoneyType);
        Disposables.Add(Handler.Scorers.Values.SubscribeToWrites((_, _) => ShowCost(byMoney, count)));
        ShowCost(byMoney, count);
    }

    public void SetData(IEnumerable<IPrice>? prices, bool isInteracteble, Action? callback) => SetData(prices, 1, isInteracteble, callback);

    public void SetData(IReadOnlyDictionary<int, IPrice>? prices, bool isInteracteble, Action? callback) =>
        SetData(prices?.Values, 1, isInteracteble, callback);

    public void SetData(IReadOnlyDictionary<int, IPrice>? prices, int count, Action? callback) => SetData(prices?.Values, count, true, callback);

    public void SetData(IPrice? price, bool isInteracteble, Action? callback) => SetData(price, 1, isInteracteble, callback);

    /// <summary>
    /// A null price becomes an empty list, which puts the button in the Free state.
    /// </summary>
    public void SetData(IPrice? price, int count, bool isInteracteble, Action? callback) =>
        SetData(price == null ? [] : new[] { price }, count, isInteracteble, callback);

    public void SetReal(IRealPriceItem item, Action? callback)
    {
        Reset(callback);
        _text?.SetArgs(item.Price);
        _state?.SetState(State.Real);
        Disposables.Add(item.IsAvailable.Subscribe(isAvailable => _apply?.Interactable = isAvailable));
    }

    public virtual void Click()
    {
        // At most one of the two fields is set, because Reset clears both and an advert setup does
        // not reach ShowCost. A shortage leaves the button enabled, as its click has to open the
        // window for the missing money.
        if (_advert is { } advert)
        {
            _adService.ShowReward(advert.Item.Id, advert.Count, _callback ?? (() => { }));
        }
        else if (_shortfall is { } shortfall)
        {
            Model.OpenMoneyNeeded(shortfall.MoneyId, shortfall.Missing);
        }
        else
        {
            _callback?.Invoke();
        }
    }

    protected override void OnCreated() => _apply?.Click.Add(Click);

    private static void ShowSlot(IInitItemView slot, IMoney money, int amount, bool isShort) => slot.GetItemComponent<StatViewComponent>()
        .SetData(money.Title, money.Description, money.IconId)
        .SetValue(amount.ToUIString(postfix: true), isShort);

    private void Reset(Action? callback)
    {
        // Ends the subscriptions of the previous setup; otherwise a scorer write would call
        // ShowCost with the old prices and overwrite the new ones.
        Disposables.Dispose();
        _shortfall = null;
        _advert = null;
        _callback = callback;
    }

    private void ShowAdvert(IAdItem advert, int count)
    {
        _advert = (advert, count);
        Disposables.Add(advert.Status.Subscribe(status => _state?.SetState(status)));
        _state?.SetState(State.Advertising);
        _cost.SetData([advert.Id], (_, slot) => ShowSlot(slot, advert.MoneyType, count, isShort: false));
    }

    private void ShowCost(ILookup<int, IPrice> byMoney, int count)
    {
        _shortfall = null;
        // Starts from CostsMore on each run; the slot callback below can only turn it on, for a
        // total above zero on a button that does not appear late.
        _apply?.NeedsAim = CostsMore;
        // A disabled button pales its labels itself; it must do so after they have their colours.
        var isInteractable = _apply?.Interactable ?? true;
        _apply?.Interactable = true;
        _cost.SetData(byMoney.Select(prices => prices.Key), (moneyId, slot) =>
        {
            var money = Handler.GetMoney(moneyId);
            // Prices in the same money are each cast to int and added up before count multiplies
            // them. Calculated prices of 30 and 20 with a count of 2 give 100, so a player who has
            // 70 is 30 short.
            var total = byMoney[moneyId].Sum(price => (int)Handler.Calculator.Calculate(price.Value)) * count;
            _apply?.NeedsAim |= total > 0 && !_appearsLate;
            var missing = total - Handler.GetScorer(money.ScorerId);
            if (missing > 0)
            {
                _shortfall = (money.Id, missing);
            }

            ShowSlot(slot, money, total, missing > 0);
        });
        _apply?.Interactable = isInteractable;
    }
}
