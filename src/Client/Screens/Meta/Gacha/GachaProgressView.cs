/*
 * Offers the draws of one gacha and follows its state. SetData wires the free button once, then
 * subscribes to the state, and each notification refreshes the free button, the timer and both
 * price buttons. A press only calls the given callback with the gacha id and draw size; the draw
 * itself happens elsewhere.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>The draw buttons of a gacha and the time until its next free draw. Every part is optional.</summary>
public sealed class GachaProgressView : BaseElement
{
    private readonly ButtonsContainer? _freePrice = null;
    private readonly PriceComponent? _oncePrice = null;
    private readonly PriceComponent? _multyPrice = null;
    private readonly TimeComponent? _time = null;
    private IGachaModel _model = null!;

    [Inject]
    public void Init(IGachaModel model) => _model = model;

    /// <param name="needCount">The only draw size to offer; null offers both.</param>
    public void SetData(int gachaId, Action<int, GachaCountType> callback, GachaCountType? needCount = null)
    {
        // Ends the subscription of the previous call; otherwise the gacha shown before would go on
        // changing these buttons.
        DisposableList.Dispose();
        var gacha = _model.Get(gachaId);
        _freePrice?.Init(() => callback(gachaId, GachaCountType.One));
        DisposableList.Add(gacha.State.Subscribe(state =>
        {
            _freePrice?.Object.SetActive(state == GachaState.Free);
            _time?.SetDuration(gacha.Seconds);
            ShowPrice(_oncePrice, gacha.One, GachaCountType.One);
            ShowPrice(_multyPrice, gacha.Ten, GachaCountType.Ten);
        }));

        void ShowPrice(PriceComponent? button, IUniversalPrice? price, GachaCountType count)
        {
            // A null needCount falls back to the button's own size and so passes for both. With
            // needCount Ten, the single draw compares Ten with One and is hidden.
            var isOffered = gacha.State.Value == GachaState.Prices && price != null && (needCount ?? count) == count;
            button?.Object.SetActive(isOffered);
            if (isOffered)
            {
                // The price cannot be null here, because isOffered includes that check.
                button?.SetData(price!.Prices, 1, () => callback(gachaId, count));
            }
        }
    }
}
