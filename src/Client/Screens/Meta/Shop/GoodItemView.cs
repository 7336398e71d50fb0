using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>One good or offer: its name, what it gives and its price. Every part is optional.</summary>
public class GoodItemView : BaseElement
{
    private readonly GoodStaticView _static = new();
    private readonly OfferStaticView _offer = new();
    private readonly StaticContainerHandler? _container = null;

    /// <summary>For a good of exactly one item.</summary>
    private readonly DropComponent? _once = null;
    private readonly PriceComponent? _price = null;
    private readonly TimeComponent? _time = null;
    private IReadOnlyList<int> _neededDropIds = [];

    public IGood Good => _static.StaticData;

    /// <param name="callback">Gets the good id when the player pays.</param>
    public GoodItemView SetData(int goodId, Action<int>? callback)
    {
        _static.SetData(Handler.Goods[goodId]);
        _time?.SetFinishTime(Handler.Calculator.CalculateTime(Good.EndTime));
        ShowOnlyItem();
        _container?.SetData(Good.Items.Keys.Order(), (key, slot) =>
        {
            var entry = Good.Items[key];
            var drop = slot.GetItemComponent<DropComponent>();
            drop.SetData(entry.Item!, entry.Value);
            drop.SetNeeded(_neededDropIds.Contains(entry.Item!.InventoryId));
        });
        // There is no payment service, and the rules would hand such a good over for nothing.
        _price?.Object.SetActive(Good.RealPrice == 0);
        _price?.SetData(Good.Price, isInteracteble: true, () => callback?.Invoke(goodId));
        return this;
    }

    /// <param name="callback">Gets the offer id when the player pays.</param>
    public GoodItemView SetOfferData(int offerId, Action<int>? callback)
    {
        var offer = Handler.GetOffer(offerId);
        _offer.SetData(offer);
        return SetData(offer.GoodId, _ => callback?.Invoke(offerId));
    }

    /// <summary>Marks these inventory items from the next <see cref="SetData"/> on.</summary>
    public void SetNeededDrops(IEnumerable<int> ids) => _neededDropIds = [.. ids];

    private void ShowOnlyItem()
    {
        if (_once == null)
        {
            return;
        }

        if (Good.Items.Count != 1)
        {
            ErrorUtility.Error($"In Good id = {Good.Id} count items = {Good.Items.Count}. View need 1", LogSystemType.Default);
        }

        if (Good.Items.Values.FirstOrDefault() is { } entry)
        {
            _once.SetData(entry.Item!, entry.Value);
        }
    }
}
